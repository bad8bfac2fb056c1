import { computed, ref } from 'vue'
import { showToast } from '@/platform/feedback'

/**
 * A number beyond its bounds gives way to the nearest there can be, what is none to the last that was one. Whoever leaves
 * the field by a tap on the form's button reads that first: for as long as that takes, the field doesn't pass.
 */
export function useBounds(bounds: () => { min: number; max: number; unit?: string }) {
  const corrected = ref('')

  function tellOf(typed: number) {
    const { min, max, unit = '' } = bounds()
    if (typed >= min && typed <= max) return
    const bound = typed < min ? `最小为${min}` : `最大为${max}`
    corrected.value = Number.isNaN(typed) ? '请输入数字' : `${bound}${unit}，已修改，请核对`
    showToast(corrected.value)
    setTimeout(() => (corrected.value = ''), 2000)
  }

  const seen = computed(() => ({
    type: 'customRule',
    errorMessage: corrected.value,
    validate: () => !corrected.value,
  }))
  return { tellOf, seen }
}
