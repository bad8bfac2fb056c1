import type { ShallowRef } from 'vue'

/** How long the cards may take to come back in full size. */
const patience = 3000

/** Holds the room of the cards while they are away and load, so that the page comes back where the user left it. */
export function useSteadyHeight(area: Readonly<ShallowRef<HTMLElement | null>>) {
  let timer: ReturnType<typeof setTimeout>
  const keep = (height = '') => area.value?.style.setProperty('min-height', height)

  return {
    hold() {
      clearTimeout(timer)
      keep(`${area.value?.firstElementChild?.clientHeight ?? 0}px`)
    },
    release() {
      timer = setTimeout(keep, patience)
    },
  }
}
