import { computed, reactive, watchEffect } from 'vue'
import { expiring } from '@/platform/storage'

/** The care mode's style class with its leading blank (" care"), or empty text: larger type on every page. */
export const care = reactive({ care: '' })

// The bars and dialogs around the pages grow with them.
watchEffect(() => document.documentElement.classList.toggle('care', Boolean(care.care)))

export const loadCare = () => {
  care.care = expiring.get('care')
}

/** Whether the care mode is on; set, it stays so at the next start. */
export const caring = computed({
  get: () => Boolean(care.care),
  set(on) {
    care.care = on ? ' care' : ''
    if (on) expiring.set('care', care.care)
    else expiring.remove('care')
  },
})
