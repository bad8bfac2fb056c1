import type { EventInfo } from '@/api/cityservice/eventinfo'
import type { EventType } from '@/api/cityservice/eventtype'
import type { StepConfig } from '@/api/core/workflowywmain'
import type { FormHeading, FormRow } from '@/components/form/rows'

/** An event while it is filled in, with what only some kinds ask for. */
export interface EventForm extends Partial<EventInfo> {
  /** Given by the page that starts a report: the type below which can be chosen. */
  eventType?: string
  name?: string
  /** Who could handle it. */
  nextUserList?: object[]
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
  caseSource?: string
  eventType1?: string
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
  /** The type stands fixed, or isn't shown at all. */
  typeFixed: boolean
  typeHidden: boolean
  /** The type below which can be chosen. */
  root: string
  takeType: (type: EventType) => void
  /** The event as it was when the form opened. */
  given: Readonly<EventForm>
}

export interface EventRow extends FormRow<EventForm> {
  /**
   * What is said before saving: a text of a missing value, or what the function answers. It is asked once the `rules`
   * of all rows hold, also of a reporter's own data, which he mends in his account; a handler is only asked for rows
   * that he may change.
   */
  check?: string | ((event: EventForm) => string | false | undefined)
  /** Asked after the checks of the rows below. */
  checkedLast?: true
}

/** How one kind of event is reported. */
export interface EventKind {
  rows: (occasion: Occasion) => (EventRow | FormHeading)[]
  /** What a new report begins with, whatever else was given. */
  start?: EventForm
  /** Values that hold whenever the form opens. `extra` is what the stored event has in `qtJson`. */
  always?: (event: EventForm, extra: EventForm) => EventForm | Promise<EventForm>
  /** A chosen type describes the event as long as nothing else does. */
  typeDescribes?: true
  /** Finished events of these workflows are not rated. */
  unrated?: string[]
}
