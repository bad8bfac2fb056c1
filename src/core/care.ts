import { computed, ref, watchEffect } from 'vue'
import { expiring } from '@/platform/storage'

const isOn = ref(false)

// Bars and dialogs around the pages grow with them.
watchEffect(() => document.documentElement.classList.toggle('care', isOn.value))

export const loadCare = () => {
  isOn.value = Boolean(expiring.get('care'))
}

/** Whether the care mode is on, with larger type on every page; set, it stays so at the next start. */
export const caring = computed({
  get: () => isOn.value,
  set(on) {
    isOn.value = on
    if (on) expiring.set('care', 'care')
    else expiring.remove('care')
  },
})
