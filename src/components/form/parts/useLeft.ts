import { inject, onMounted } from 'vue'
import { leaveKept, pageKey } from '@/platform/pages'
import { type FieldProps, formKey } from '../field'

/** What follows when a field is left is made up for, where the phone ended the app while somebody was typing in it. */
export function useLeft({ prop }: FieldProps, leave: () => unknown) {
  const page = inject(pageKey, undefined)
  const form = inject(formKey, undefined)
  onMounted(() => page && form?.model && prop && leaveKept(page.typed, form.model, prop, leave))
}
