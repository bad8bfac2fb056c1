import type { EventInfo } from '@/api/cityservice/eventinfo'
import type { EventType } from '@/api/cityservice/eventtype'
import type { StepConfig } from '@/api/core/workflowywmain'
import type { CheckedLine, CheckedRow } from '../../parts/checks'

/** An event while it is filled in, with what only some kinds ask for. */
export interface EventForm extends Partial<EventInfo> {
  /** Given by the page that starts a report: the type below which can be chosen. */
  eventType?: string
  name?: string
  /** Who could handle it. */
  nextUserList?: object[]
  /** What the form has filled in last for a point on the map; it outlasts the end of the app, but isn't sent. */
  filled?: Pick<EventForm, 'areaId'>
  wtly?: string
  jjcd?: string
  zhiye?: string
  caseType?: string
  typesOfKeyAreas?: string
  problemOfKeyAreas?: string
  firstVisit?: 0 | 1
  lawRelated?: 0 | 1
  revisit?: 0 | 1
  gangsAndEvils?: 0 | 1
  visitors?: number
  enterpriseName?: string
  /** 0: a complaint, 1: a consultation. */
  typePCode?: 0 | 1
  respondentName?: string
  /** Of a deputy: level, unit and post, who reviews for the delegation and with what result. */
  dbjb?: string
  dwzw?: string
  dbtshr?: string
  shjg?: string
  /** Reported and rated units: their places in the catalogue, their names, and the names with those of their systems. */
  jbdw?: [number, number]
  jbdwValue?: string
  jbdwName?: string
  pfdw?: [number, number]
  pfdwValue?: string
  pfdwName?: string
  jbry?: string
  jblx?: string
  pf?: number
}

/** What the rows depend on beside the event: where, when and by whom it is filled in. */
export interface Occasion {
  /** Code of the workflow. */
  workflow: string
  deployment: string
  step: Partial<StepConfig>
  /** Everything is only read. */
  reading: boolean
  /** Required rows carry a star. */
  required: boolean
  /** A review adds what only it may fill in. */
  reviewing: boolean
  /** The type stands fixed, or isn't shown at all. */
  typeFixed: boolean
  typeHidden: boolean
  /** The type below which can be chosen. */
  root: string
  takeType: (type: EventType, before?: EventType) => void
  /** The event as it was when the form opened. */
  given: Readonly<EventForm>
}

export type EventRow = CheckedRow<EventForm>

/** How one kind of event is reported. */
export interface EventKind {
  rows: (occasion: Occasion) => CheckedLine<EventForm>[]
  /** What a new report begins with, whatever else was given. */
  start?: EventForm
  /** Values that hold whatever is filled in. `extra` is what `qtJson` holds as the form opens. */
  always?: (event: EventForm, extra?: EventForm) => EventForm
  /** What is known of whoever reports, beside name and address; asked as long as the event is theirs to fill in. */
  ownData?: (event: EventForm) => Promise<EventForm>
  /** A chosen type describes the event as long as nothing else does. */
  typeDescribes?: true
  /** Finished events of these workflows are not rated. */
  unrated?: string[]
}
