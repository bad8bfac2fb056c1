import { computed, type InjectionKey } from 'vue'
import { missingFiles } from '@/utils/useUploads'
import type { FormRule } from '@/utils/validate'

/**
 * Every field of a form is a control around one `<vFormItem>`, which draws the frame (label, star, error text,
 * the row that opens something, the read-only row) and checks the value in the form's model. A new control, whose name
 * the type check learns from `npm run dev` or a build:
 *
 *   const props = defineProps<FieldProps & { options: Option[] }>()
 *   const value = defineModel<string>('value')
 *   const field = useField(props, '请选择')
 *   const open = ref(false)
 *   const name = computed(() => props.options.find((option) => option.id == value.value)?.name)
 *
 *   <vFormItem v-bind="field" :text="name" @open="open = true">
 *     <template #popup>
 *       <formPopup v-model:show="open"> … sets value and open … </formPopup>
 *     </template>
 *   </vFormItem>
 *
 * A control that is typed in puts its input into the default slot, `<template #default="{ id }">`; the slot is left
 * out in view mode, where `text` shows. Set `value` only when the user changed it. The item sees the change in the
 * model and checks by itself; there is nothing to call.
 */
export interface FieldProps {
  label?: string
  /** Key of the value in the form's model. A field without it is never checked. */
  prop?: string
  required?: boolean
  /** The page's own rules; they are checked before `required`. */
  rules?: FormRule | FormRule[]
  disabled?: boolean
  placeholder?: string
  /** A read-only row in place of the control. */
  viewMode?: boolean
  /** Style of the shown text. */
  vstyle?: string
  /** A pale line below the field: what belongs into it. */
  note?: string
}

/** "选择" and the label, also of one that asks already ("请选择性别:"): the title of what opens, the text of an error. */
export const ask = (verb: string, label = '') => verb + label.replace(/^请(选择|填写|输入)|\s*[:：]\s*$/g, '')
export const titleOf = (label?: string) => (label ? ask('选择', label.replace(/选择$/, '')) : '请选择')

/**
 * What a control binds to its `<vFormItem>`.
 * `hint` is the placeholder and, before the label, the text of an empty required field; `demand` replaces it there.
 */
export function useField(props: FieldProps, hint: '请填写' | '请选择' | '请上传', demand: string = hint) {
  return computed(() => {
    const { label, required, disabled, viewMode, vstyle, note, placeholder = hint } = props
    const rules = [props.rules ?? []].flat()
    if (required) rules.push({ type: 'require', errorMessage: ask(demand, label) })
    // A read-only row is not checked: nobody could mend it.
    return {
      label,
      required,
      disabled,
      viewMode,
      vstyle,
      note,
      placeholder,
      rules,
      prop: viewMode ? undefined : props.prop,
    }
  })
}

/** Of a row that is only read, the name of what is stored didn't arrive: a tap asks for it again. */
export const retried = <Field extends FieldProps>(field: Field, failed: boolean): Field =>
  failed && field.viewMode ? { ...field, viewMode: false, required: false, disabled: false } : field

/**
 * The longest text that a field takes. One that came longer, such as from a page with more room, keeps its length:
 * else whoever corrects it could delete and type nothing in its place.
 */
export const useLimit = (maxlength: () => number | string | undefined, text: () => unknown, isTyped: () => boolean) =>
  computed<number | undefined>((before = 0) => {
    const limit = maxlength()
    const stored = String(text() ?? '').length
    return limit === undefined ? undefined : Math.max(before, Number(limit), isTyped() ? 0 : stored)
  })

export interface FormItem {
  readonly prop?: string
  readonly errorMessage: string
  validate: () => boolean
  resetField: () => void
  element: () => HTMLElement | null
}

export interface Form {
  readonly model?: object
  readonly rules?: Record<string, FormRule | FormRule[]>
  readonly fields: Set<FormItem>
  /** Checks every field. Answers the uppermost that fails, which comes into view. */
  check: () => FormItem | undefined
}

export const formKey: InjectionKey<Form> = Symbol('form')

export const stillLoading = '表单还在加载，请稍候'

/**
 * Why what was entered cannot be taken on yet. Files come first: a field whose photo is on its way isn't empty.
 * `barred` is what the page itself has against it.
 */
export function faultIn(form?: Pick<Form, 'check'>, barred?: string) {
  const fault = missingFiles() || barred
  if (fault) return fault
  const failing = form?.check()
  return failing && (failing.errorMessage || '请检查填写的内容')
}
