import { onActivated } from 'vue'

/** What a tab does each time that it is chosen again; at first it loads by itself. */
export function onChosenAgain(act: () => unknown) {
  let isNew = true
  onActivated(() => {
    if (!isNew) act()
    isNew = false
  })
}
