import { onScopeDispose, watch } from 'vue'
import type { YwAttachfile } from '@/api/core/workflowywmain'
import { useLeaving } from '@/components/page/useLeaving'
import type { SubFormProps } from '@/components/workflow/subForm'
import { onHide, usePage } from '@/platform/pages'
import { readJson } from '@/utils/readJson'

/** What was filled in at a step and not saved when the phone ended the app, with its camera open, say. */
export interface Typed {
  streamId?: number
  formData: object
  files: YwAttachfile[]
}

/** What is typed into a form is not left behind without a question, and is there again after a reload. */
export function useTyped(props: SubFormProps) {
  const page = usePage()
  const filledIn = () => JSON.stringify([props.formData, props.ywAttachfile])

  // Until the first tap, the form fills in what it knows by itself.
  let begun = page.unsent ? '' : undefined
  const begin = () => void (begun ??= filledIn())
  for (const event of ['pointerdown', 'focusin']) {
    addEventListener(event, begin, true)
    onScopeDispose(() => removeEventListener(event, begin, true))
  }
  // Saved.
  watch(
    () => props.ywMain,
    () => (begun = page.unsent = undefined),
  )
  const isTyped = () => props.mode !== '查看' && begun !== undefined && begun !== filledIn()

  useLeaving(() => (isTyped() ? '填写的内容还没有提交，确定离开吗？' : undefined))
  onHide(() => {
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
