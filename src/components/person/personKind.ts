import type { BasePerson } from '@/api/citydata/dxbasepeople'
import type { PeopleLabelRecord, PersonEntry, PersonRow } from '@/api/citydata/peoplelabel'
import type { PersonRegister } from '@/api/citydata/personKinds'
import type { FormLine, FormRow } from '@/components/form/rows'
import type { ListCall } from '@/components/uni-list/usePaging'
import type { ApiResponse } from '@/utils/request'

/** Where a kind's fields stand: to add a person or change one, to complete what is recorded of somebody, to read. */
export interface Place {
  adding?: boolean
  completing?: boolean
  reading?: boolean
}

/** How persons are entered, and what is recorded of them beyond what everybody is asked. */
export interface PersonEntering {
  /** What the kind is called, and the last step of the wizard where that says more. */
  title: string
  step?: string
  /** Title of the wizard while it changes somebody. */
  changing?: string
  /** What this kind asks of the person otherwise, by field. */
  asks?: { [field: string]: Partial<FormRow<BasePerson>> }
  rows: (place: Place) => readonly (FormLine<PeopleLabelRecord> | false | undefined)[]
  /** The fields lie in the person's own record, there is none of the kind. */
  inPerson?: boolean
  /** What is recorded of somebody. */
  find: (idCard: string) => Promise<ApiResponse<PeopleLabelRecord | null>>
  /** Makes a stored record ready to be changed. */
  opened?(record: PeopleLabelRecord): PeopleLabelRecord
  /** What else must hold of the kind's own fields, by what there was `before`; a text says what does not. */
  check?: (label: PeopleLabelRecord, before: PeopleLabelRecord) => string | undefined
  /** The family that the person joins. */
  familyId?: string | number
  /** What is set in a record that a search for the ID number has brought. */
  found?: Partial<PeopleLabelRecord>
  /**
   * `before` is what there was. Whoever is found under a number is new to the kind, too. `joins` the family unless it is
   * gone, and the user knows.
   */
  save: (entry: PersonEntry, before: PersonEntry, isNew?: boolean, joins?: boolean) => Promise<ApiResponse>
}

/**
 * A kind of persons that the city keeps a register of. Its four pages are made of this, a line each:
 *
 *   <personList :kind />   <personWizard :kind />   <personView :kind />   <personLabel :kind />
 *
 * What a field asks for differs from page to page, so the rows are told where they stand:
 *
 *   rows: ({ adding, completing, reading }) => [
 *     date('初次发现日期', 'firstDate', adding && must),
 *     !reading && dict('吸毒类型', 'drupType', 'zdxdlx', adding ? starred : must),
 *   ]
 */
export interface PersonKind extends PersonEntering {
  /** The page that completes a record. Those that list, add and show persons are named after it: "…Index", "…Add", "…See". */
  page: PersonRegister['page']
  list: ListCall<PersonRow>
  complete: (label: PeopleLabelRecord, before: PeopleLabelRecord) => Promise<ApiResponse>
}

export const rowsOf = ({ rows }: Pick<PersonEntering, 'rows'>, place: Place) => rows(place).filter((row) => !!row)
