import type { TrackPoint } from '@/api/cityservice/kqalways'
import { noPosition, patrol } from '@/core/patrol'
import { locate } from '@/platform/location'
import { storage } from '@/platform/storage'
import { readJson } from '@/utils/readJson'
import { dayText, formatTime } from '@/utils/time'
import { offer, post } from './core/bridge'
import { addressAt } from '@/platform/geocoder'
import { createMap, defaultCentre, type Icon, isPoint } from './core/mapKit'
import { mapElement, tell } from './core/page'
import { readQuery } from './core/query'
import { drawTrack, endFlag, figures, here, lengthText, pointOf } from './core/track'
import './always.css'

/**
 * The screen of a patrol. It records nothing: the app's tracker does, and leaves in the phone's storage what shows
 * here. Whatever needs the app is asked for by the name of one of its page's methods.
 */
const { userName = '', longitude: lng, latitude: lat, showHuiyi } = readQuery()
const ask = (method: string) => post({ type: 'methods', data: method })

document.body.innerHTML = `
  <header class="patrol"><div><p>${dayText(new Date())}</p><h1></h1></div><button></button></header>
  <nav class="patrol-buttons"><button class="here">当前位置</button><button class="meet">加入会议</button></nav>`
const part = <Found extends HTMLElement>(selector: string) => document.querySelector<Found>(selector)!
part('h1').textContent = userName
const showMeeting = (value?: unknown) => (part('.meet').hidden = value === 'false')
showMeeting(showHuiyi)
const toggle = part<HTMLButtonElement>('.patrol button')
const today = part('.patrol p')
const write = figures()
const map = createMap(mapElement(), isPoint({ lng, lat }) ? { lng: lng!, lat: lat! } : defaultCentre(), 16)
document.body.append(part('.patrol-buttons'))

const clock = (time?: number) => formatTime(time, 'HH:mm:ss')
let running = false
let timers: ReturnType<typeof setInterval>[] = []

function draw(last: Icon = here) {
  const track = readJson<TrackPoint[]>(storage.get('alwaysXl'))
  if (!track?.length) return
  drawTrack(map, track, last)
  const distance = lengthText(track)
  storage.set('distance', distance)
  write({ distance })
}

/** A map under another page costs nothing; it is up to date when it shows again. */
let seen = true
new IntersectionObserver(([element]) => {
  seen = element!.isIntersecting
  if (seen && running) draw()
}).observe(part('.map'))

function show(isRunning: boolean) {
  running = isRunning
  toggle.className = isRunning ? 'running' : ''
  toggle.innerHTML = isRunning ? '关闭<br />定位' : '立即<br />开启'
  timers.forEach(clearInterval)
  timers = isRunning
    ? [
        setInterval(() => {
          write({ time: storage.get('alwaysTime') })
          today.textContent = dayText(new Date())
        }, 1000),
        setInterval(() => seen && !document.hidden && draw(), 5000),
        ...[500, 1000].map((delay) => setTimeout(draw, delay)),
      ]
    : []
}

function moveHere() {
  const position = patrol.get('getLocation')
  if (!position) return false
  map.panTo(pointOf(position))
  if (running) draw()
  else {
    map.clear()
    map.mark(pointOf(position), here)
  }
  return true
}
let isAsked = false
function showHere() {
  isAsked = true
  ask('currentPoint')
}
/** The tracker has looked where the phone is. What was known before says nothing of that. */
addEventListener('storage', ({ key, newValue }) => {
  // Or it has ended a patrol that was forgotten, or begun one whose start was still on its way when this page opened.
  if (key === 'groupId' && !!newValue !== running) (newValue ? showKnown : showEnd)()
  if (key !== 'getLocation' && key !== 'locationLost') return
  const isFound = key === 'getLocation' && (isAsked || !running) && moveHere()
  if (isAsked) tell(isFound ? '获取当前位置成功' : noPosition, isFound ? 1500 : 3000)
  isAsked = false
  if (startsThen && isFound) start()
  startsThen = false
})

let latest = 0
/**
 * Where the patrol begins ("0") or ends ("1"). One that comes after the next start belongs to none. At the end the
 * tracker knows the position: nobody waits here for another fix.
 */
async function tellAddress(kaiqi: '0' | '1') {
  const mine = ++latest
  const position = kaiqi === '1' ? patrol.get('getLocation') : await locate().catch(() => undefined)
  const { address = '' } = position ? await addressAt(pointOf(position)) : {}
  if (address && mine === latest) post({ type: 'address', data: address, kaiqi })
}

let switched = -Infinity
/** On its first patrol a phone may still be looking where it is, or have looked before it had the right to. */
let startsThen = false
function start() {
  startsThen = !storage.get('getLocation')
  if (startsThen) {
    if (!isAsked) showHere()
    return tell('正在获取当前位置，请稍候', 10_000)
  }
  switched = performance.now()
  ask('kqdsq')
  void tellAddress('0')
  map.clear()
  write({ start: clock(Date.now()), end: '', time: '', distance: '' })
  show(true)
}

function showEnd() {
  draw(endFlag)
  show(false)
  const writeEnd = () => {
    const [start, end] = [patrol.get('alwaysStartTime'), patrol.get('alwaysEndTime')].map(clock)
    write({ start, end, time: storage.get('alwaysTime') })
  }
  setTimeout(() => running || writeEnd(), 4500)
}

function stop() {
  switched = performance.now()
  void tellAddress('1')
  showEnd()
  ask('qkdsq')
}

offer({
  /** The server says late whether there is one. */
  showMeeting,
  /** The server has not begun the patrol that shows already. */
  refuse() {
    switched = -Infinity
    write({ start: '' })
    show(false)
    moveHere()
  },
})

toggle.addEventListener('click', () => {
  // A double tap doesn't stop what it has started.
  if (performance.now() - switched < 1000) return
  if (running) stop()
  else start()
})
part('.here').addEventListener('click', showHere)
part('.meet').addEventListener('click', () => ask('huiyi'))

/** What the phone's storage says: this page may be opened in the middle of a patrol. */
function showKnown() {
  const isUnderWay = Boolean(storage.get('groupId'))
  write({ start: isUnderWay ? clock(patrol.get('alwaysStartTime')) : '', end: '', time: '', distance: '' })
  show(isUnderWay)
  if (isUnderWay) draw()
}

post({ action: 'onReady' })
showKnown()
showHere()
