import { reactive } from 'vue'
import { expiring } from '@/platform/storage'

/** The care mode's style class with its leading blank (" care"), or empty text: larger type on every page. */
export const care = reactive({ care: '' })

export const loadCare = () => {
  care.care = expiring.get('care')
}
