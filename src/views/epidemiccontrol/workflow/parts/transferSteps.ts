import { choice, must, options } from '@/components/form/rowKinds'
import type { FormRow } from '@/components/form/rows'
import {
  answering,
  beginAnew,
  busy,
  type Destination,
  fallback,
  type IsMe,
  nowhere,
  type PeopleForm,
  type PeopleStep,
  responsible,
  type Traveller,
  unique,
} from './people'
import { hospitals, isolationPoints, place } from './places'

const modes = ['阳性病例转运', '病例康复转运', '密接次密接转运', '隔离期满转运']

// ---- Whom a step concerns: those who meet what was judged last, or don't, or whom the user takes over

type Some = (all: Traveller[], isMe: IsMe) => Traveller[]

const meets = (all: Traveller[]) => all.filter(({ to }) => to.mz === true)
const fails = (all: Traveller[]) => all.filter(({ to }) => to.mz === false)

/** Whoever came there before others were judged anew stays there, unless all are there. */
const notYet = (isThere: (one: Traveller) => boolean, some: typeof meets) => (all: Traveller[]) => {
  const found = some(all)
  const away = found.filter((one) => !isThere(one))
  return away.length ? away : found
}
const toHome = (some: typeof meets) => notYet(({ person }) => person.state === '居家隔离', some)
const toPoint = (some: typeof meets) =>
  notYet(({ person, to }) => person.state === '集中隔离' && String(person.lastPointId) === String(to.id), some)

/** Where nobody fits, all show. */
const those =
  (some: Some): Some =>
  (all, isMe) => {
    const found = some(all, isMe)
    return found.length ? found : all
  }
type Handler = number | string | null | undefined
const everybody = (all: Traveller[]) => all
/** Of some, those who are in the user's hands. */
const own = (handlers: (one: Traveller) => Handler[], some = everybody) =>
  those((all, isMe) => some(all).filter((one) => handlers(one).some(isMe)))

// ---- Who handles the next step

const from =
  (handler: (one: Traveller) => Handler, some = everybody) =>
  (all: Traveller[]) => {
    const found = unique(some(all).map(handler))
    return found.length ? found : [fallback]
  }
const receiver = ({ to }: Traveller) => to.userId
const received = (one: Traveller) => [receiver(one)]

// ---- What is asked and told of each person

const judgement = (condition: string): FormRow<Destination> =>
  choice(
    `满足${condition}：`,
    'mz',
    [
      { value: true, label: `满足${condition}条件` },
      { value: false, label: `不满足${condition}条件` },
    ],
    must,
  )
const atHome = judgement('居家')

const hospital: Partial<PeopleStep> = {
  places: hospitals,
  asks: (places) => [place('转入方舱/医院：', places, { required: '请为所有人员配置方舱/医院' })],
}
const tells = (label: string, value: (to: Partial<Destination>) => string | null | undefined) => [
  { label: `${label}: `, value: ({ to }: Traveller) => value(to) },
]

// ---- The steps

const homeward: PeopleStep = {
  shows: those(toHome(meets)),
  tells: tells('居家或隔离', ({ mz, name }) => (mz ? '居家' : `隔离：${name ?? ''}`)),
  vehicles: '居家转运',
  next: from(responsible, toHome(meets)),
}
const receivedAtHome: PeopleStep = { shows: own(answering, toHome(meets)), vehicles: 'read' }
const point = tells('隔离点', ({ name }) => name)

/** A transfer that is only looked at. */
export const summary: PeopleStep = { vehicles: 'read' }

/** What each step of a transfer asks, by the code that the workflow gives it. */
export const transferSteps: Record<string, PeopleStep> = {
  申请: {
    head: [
      choice<PeopleForm>('转运模式', 'ryType', options(modes), { required: '请选择转运模式', changed: beginAnew }),
    ],
    trims: true,
    refuses: busy('已经在转运中，不能同时转运两次'),
  },

  研判方舱医院: hospital,
  阳性转运操作1: { ...hospital, vehicles: 'any', next: from(receiver) },
  方舱医院确认: {
    shows: own(received),
    tells: tells('转入方舱/医院', ({ name }) => name),
    vehicles: 'read',
  },

  名单审核: { next: from(responsible) },
  名单确认: { shows: own(answering) },
  研判居家或隔离点: {
    places: isolationPoints,
    judges: true,
    asks: (places) => [
      { ...atHome, changed: (to) => to.mz && Object.assign(to, nowhere) },
      place('转入隔离点：', places, {
        when: ({ mz }) => mz === false,
        required: '请为所有不满足居家人员配置集中隔离点',
      }),
    ],
  },
  居家转运操作2: homeward,
  居家接收操作2: receivedAtHome,
  隔离转运操作2: {
    ...homeward,
    shows: those(toPoint(fails)),
    vehicles: '隔离转运',
    next: from(receiver, toPoint(fails)),
  },
  隔离接收操作2: { shows: own(received, toPoint(fails)), tells: point, vehicles: 'read' },

  研判隔离点或居家: {
    judges: true,
    // Judged anew, somebody may have had a place.
    asks: () => [{ ...judgement('隔离'), changed: (to) => !to.mz && Object.assign(to, nowhere) }],
    next: from(responsible, toHome(fails)),
  },
  居家接收操作3: { shows: own(answering, toHome(fails)) },
  隔离研判操作: {
    // Also whoever is there already: the place may be a slip.
    shows: those(meets),
    places: isolationPoints,
    asks: (places) => [
      place('转入隔离点：', places, { required: ({ mz }) => (mz ? '请为所有人员配置集中隔离点' : false) }),
    ],
  },
  隔离转运操作3: {
    shows: those(toPoint(meets)),
    tells: tells('居家或隔离', ({ mz, name }) => (mz ? name : '居家')),
    vehicles: 'any',
    next: from(receiver, toPoint(meets)),
  },
  隔离接收操作3: { shows: own(received, toPoint(meets)), tells: point, vehicles: 'read' },

  研判居中家或继续隔离: {
    places: isolationPoints,
    judges: true,
    asks: () => [atHome],
    next: from(({ keeper }) => keeper, fails),
  },
  居家转运操作4: homeward,
  居家接收操作4: receivedAtHome,
  继续隔离操作: { places: isolationPoints, shows: own(({ keeper }) => [keeper], fails) },
}
