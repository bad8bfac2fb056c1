import { getCurrentInstance, shallowRef, watch } from 'vue'

/**
 * Hands a new value to the host even when the control has gone meanwhile, as in the steps of a wizard:
 * a file that arrives late still belongs to the record.
 */
export function useLastingUpdate<Value>() {
  const control = getCurrentInstance()!
  return (value: Value) => (control.vnode.props?.['onUpdate:value'] as ((value: Value) => void) | undefined)?.(value)
}

/** The list behind a control's value. It runs ahead of the host, so that files arriving together are all kept. */
export function useFileList<Item, Value>(read: () => Item[], write: (items: Item[]) => Value) {
  const update = useLastingUpdate<Value>()
  const items = shallowRef<Item[]>([])
  watch(read, (value) => (items.value = value), { immediate: true })

  function show(next: Item[]) {
    items.value = next
    update(write(next))
  }

  return { items, show }
}
