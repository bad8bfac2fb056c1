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
  const { answer, asking } = useAnswer(() => props.dictionary, ask)
  return computed(() => {
    const name = asking.value && props.value ? '\u00a0' : nameIn(answer.value, props.value, id, names)
    return props.label ? `${props.label} ${name}` : name
  })
}
