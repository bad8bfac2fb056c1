import type { NotaryApplication, NotaryMatter } from '@/api/cityservice/legalservicenotarization'
import type { PageButton } from '@/components/page/press'

/** An application while it is filled in, with the matter that was chosen for it. */
export type Draft = Partial<NotaryApplication> & {
  matter?: NotaryMatter
  /** Code of the matter whose template was fetched. */
  fetched?: string
}

/** What each step of the appointment gets. It fills the application in by itself, so going back loses nothing. */
export interface StepProps {
  application?: Draft
}
export interface StepEvents {
  /** The step is done. */
  loadData: []
  /** One step back. */
  lastStep: []
}

type Emit = ((event: 'loadData') => void) & ((event: 'lastStep') => void)

/** `check` says what is still missing. */
export const stepButtons = (emit: Emit, check?: (application: Draft) => string | undefined): PageButton<Draft>[] => [
  { text: '上一步', type: 'default', unchecked: true, run: () => emit('lastStep') },
  { text: '下一步', check, run: () => emit('loadData') },
]

export const typeName = ({ notarizationType }: Draft) =>
  ({ 1: '国内公证', 2: '涉外公证' })[Number(notarizationType)] ?? ''
