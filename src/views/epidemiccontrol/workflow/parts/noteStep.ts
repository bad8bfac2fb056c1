/*
 * Makes a step at which the decision about some persons is read and its handler may add a note.
 */
import { longText, upTo } from '@/components/form/rowKinds'
import type { FormRow } from '@/components/form/rows'
import type { SubFormProps } from '@/components/workflow/subForm'
import { answering, isReading, type PeopleForm, type PeopleStep, unique } from './people'

export const note = (more: Partial<FormRow<PeopleForm>>) =>
  longText<PeopleForm>('情况说明', 'information', upTo(200), {
    placeholder: '表述尽可能清楚详细:(字数1000字以内)',
    ...more,
  })

/** What was decided about some persons: to read, with a note of whoever handles it. */
export function noteStep(props: SubFormProps, head: FormRow<PeopleForm>[]): PeopleStep {
  // While reading, nobody can be taken out of the list, and an empty note is hidden.
  const viewMode = isReading(props)
  return {
    head: head.map((row) => ({ ...row, viewMode: true })),
    idCards: true,
    trims: !viewMode,
    foot: [note({ viewMode, when: ({ information }) => !viewMode || information })],
    settled: true,
    // Takes the nearest who answers for each person, each once; persons without one add nobody, so
    // the list may be empty.
    next: (all) => unique(all.map((one) => answering(one)[0])),
  }
}
