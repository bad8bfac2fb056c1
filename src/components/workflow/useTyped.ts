import { watch } from 'vue'
import type { YwAttachfile } from '@/api/core/workflowywmain'
import { stillUnsent, useLeaving } from '@/components/page/useLeaving'
import { useTouched } from '@/components/page/useTouched'
import { onKeep, usePage } from '@/platform/pages'
import { readJson } from '@/utils/readJson'
import type { SubFormProps } from './subForm'

/** What was filled in at a step and not saved when the phone ended the app, with its camera open, say. */
export interface Typed {
  streamId?: number
  formData: object
  files: YwAttachfile[]
}

/** Of a form that keeps what was typed in its page's address. */
export const unsentAt = ({ dqYwStream }: SubFormProps) =>
  JSON.stringify({ streamId: dqYwStream.id, formData: {}, files: [] } satisfies Typed)

/**
 * What is typed into a form is not left behind without a question, and is there again after a reload. What a form puts
 * into its data until it `isReady` was not typed.
 */
export function useTyped(props: SubFormProps, isReady = () => true) {
  const page = usePage()
  const { isTouched, settle } = useTouched(() => JSON.stringify([props.formData, props.ywAttachfile]), isReady)
  // Saved.
  watch(
    () => props.ywMain,
    () => {
      settle()
      page.unsent = undefined
    },
  )
  const isTyped = () => props.mode !== '查看' && isTouched()

  useLeaving(() => (isTyped() ? stillUnsent : undefined))
  onKeep(() => {
    const saved = readJson<Record<string, unknown>>(props.ywMain.formData) ?? {}
    const isNew = ([name, value]: [string, unknown]) => JSON.stringify(value) !== JSON.stringify(saved[name])
    const typed: Typed = {
      streamId: props.dqYwStream.id,
      formData: Object.fromEntries(Object.entries(props.formData).filter(isNew)),
      files: props.ywAttachfile.filter(({ id }) => !id),
    }
    page.unsent = isTyped() ? JSON.stringify(typed) : undefined
  })
}
