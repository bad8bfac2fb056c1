import { execFileSync } from 'node:child_process'
import { mkdirSync } from 'node:fs'

/** A struck tone of `pitch` Hz that begins after `start` seconds and dies away. */
const tone = (pitch: number, start: number) =>
  `gte(t,${start})*exp(-9*(t-${start}))*(1-exp(-400*(t-${start})))*(sin(2*PI*${pitch}*t)+0.3*sin(4*PI*${pitch}*t))`

/** The sound of a new message: two soft tones, the second higher. Needs ffmpeg. */
export function writeSound(folder: string) {
  mkdirSync(`${folder}/music`, { recursive: true })
  const sound = `aevalsrc='0.32*(${tone(784, 0)}+${tone(1047, 0.14)})':d=0.8:s=44100`
  const ending = 'afade=t=out:st=0.65:d=0.15 -ac 1 -b:a 64k'.split(' ')
  execFileSync('ffmpeg', [
    '-y',
    '-v',
    'error',
    '-f',
    'lavfi',
    '-i',
    sound,
    '-af',
    ...ending,
    `${folder}/music/news.mp3`,
  ])
}
