import type { EpidemicPerson } from '@/api/epidemiccontrol/dxpersonnel2'
import type { FormLine } from '@/components/form/rows'
import type { RecordLine } from '@/components/page/recordList'
import type { SubFormProps } from '@/components/workflow/subForm'
import type { ApiResponse } from '@/utils/request'
import type { Place } from './places'

type Id = number | string

/** Where somebody is taken: a place as its picker keeps it, taken apart, and the last judgement. */
export interface Destination {
  value: string | null
  name: string | null
  id: string | null
  /** Who is in charge there. */
  userId: string | null
  /** Whether the person meets what was asked last: to be isolated at home, or at all. */
  mz?: boolean
}

export const nowhere = { value: null, name: null, id: null, userId: null }

export interface Vehicle {
  driverID?: Id
  cardBrand: string
  cardDriver: string
  driverTel: string
  nurseName: string
  nurseTel: string
  cardBz: string
}

/** What a vehicle bears as its remark where it belongs to one kind of transport. */
const transports = ['居家转运', '隔离转运'] as const
type Transport = (typeof transports)[number]
export const isTransport = (mark?: string): mark is Transport => transports.some((one) => one === mark)

/** Whether anything is told of it: its remark may come from the step. */
export const isTold = ({ cardBz, ...told }: Vehicle) =>
  Object.values(told).some(Boolean) || (!!cardBz && !isTransport(cardBz))

/** What the forms of this folder fill in; each holds its persons under a name of its own. */
export interface PeopleForm {
  peopleList?: EpidemicPerson[]
  userList?: EpidemicPerson[]
  list?: EpidemicPerson[]
  ryType?: string
  selectIdentity?: string
  selectPoint?: string
  pointObj?: Record<string, Destination>
  cardList?: Vehicle[]
  /** How many meet what was judged last, and how many don't. */
  mz?: number
  bmz?: number
  identityDate?: string
  information?: string
  /** Of the record of a transport. */
  transportMd?: string
  actualPlaceEnterName?: string
  transportCarBrand?: string
  transportCarDriver?: string
  transportCarTel?: string
  transportNurseName?: string
  transportNurseTel?: string
  /** Who gets a copy, and who may handle the next step. */
  copyInfoUserList?: Id[]
  nextUserList?: Id[]
}

/** An application that was sent back comes with places and vehicles, which are of no use on another way. */
export const beginAnew = (form: PeopleForm) => Object.assign(form, { pointObj: {}, cardList: [] })

/** A person at a step: where to, and who is in charge of the isolation point where the person was last. */
export interface Traveller {
  person: EpidemicPerson
  to: Partial<Destination>
  keeper?: Id
}

/** Whether this is the signed-in user. */
export type IsMe = (id: Id | null | undefined) => boolean

/** Vehicles are only read, or added and changed: any, or those of one kind. */
export type VehicleUse = 'read' | 'any' | Transport

/** What a step shows of the persons in its form, and what it asks. */
export interface PeopleStep {
  /** Rows above the persons, and below them. */
  head?: readonly FormLine<PeopleForm>[]
  foot?: readonly FormLine<PeopleForm>[]
  /** Whom it concerns; all when left out. */
  shows?: (all: Traveller[], isMe: IsMe) => Traveller[]
  /** What is told of each besides who it is. */
  tells?: readonly RecordLine<Traveller>[]
  /** What is asked of each, with the places that can be chosen. */
  asks?: (places: Place[]) => readonly FormLine<Destination>[]
  /** The places that it needs to know. */
  places?: () => Promise<ApiResponse<Place[]>>
  /** Their ID numbers show. */
  idCards?: boolean
  /** Somebody can be taken out of the list. */
  trims?: boolean
  /** It answers for each person whether a condition is met, at first that it is. */
  judges?: boolean
  vehicles?: VehicleUse
  /** Why it cannot be saved yet, whatever its rows say. */
  refuses?: (all: EpidemicPerson[], instance: Id | undefined) => string | undefined
  /** Who may handle the next step. */
  next?: (all: Traveller[]) => Id[]
  /** Who gets a copy and who is next is settled when the form opens, not when it is saved. */
  settled?: boolean
}

const isSet = (id: Id | null | undefined): id is Id => id != null && id !== ''

/** Each once. */
export const unique = (ids: (Id | null | undefined)[]) => [...new Set(ids.filter(isSet))]

/** Those who answer for a person, the nearest first. */
export const answering = ({ person }: Pick<Traveller, 'person'>) =>
  [person.qrUserId, person.sqUserId, person.jdUserId, person.xsqUserId, person.sjUserId].filter(isSet)

/** The administrator, where nobody is in charge. */
export const fallback = 1
export const responsible = (one: Traveller) => answering(one)[0] ?? fallback

/** Those who answer for the persons, and for each the nearest level above. */
export const copiesOf = (people: EpidemicPerson[]) =>
  unique(people.flatMap((person) => [person.qrUserId, answering({ person: { ...person, qrUserId: null } })[0]]))

/** Nobody can be in two workflows at once. */
export const busy = (text: string) => (people: EpidemicPerson[], instance: Id | undefined) => {
  const found = people.find(({ pointWfId }) => isSet(pointWfId) && String(pointWfId) !== String(instance))
  return found && found.name + text
}

/** Whether the form is only to read, though somebody may hold the step. */
export const isReading = ({ mode, dqTask }: Pick<SubFormProps, 'mode' | 'dqTask'>) =>
  mode === '查看' || dqTask.formMode === '查看'
