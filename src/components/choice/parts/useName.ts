import { computed } from 'vue'
import { useAnswer } from '@/utils/useAnswer'
import { nameIn } from './entries'

export interface NameProps {
  label?: string
  dictionary?: string
  /** A key, or several joined by ",". */
  value?: string | number | null
}

/** What a list calls a key, after the label if there is one. Until it is known its line is held. */
export function useName(props: NameProps, ask: (list: string) => Promise<object[]>, id: string, names: string) {
  const { answer, asking, failure } = useAnswer(() => props.dictionary, ask)
  return computed(() => {
    const instead = failure.value ? '加载失败' : asking.value && '\u00a0'
    const name = (props.value && instead) || nameIn(answer.value, props.value, id, names)
    return props.label ? `${props.label} ${name}` : name
  })
}
