import { computed, ref, type ShallowRef } from 'vue'

/** How long the cards may take to come back in full size. */
const patience = 3000

/** Holds the room of the cards while they are away and load, so that the page comes back where the user left it. */
export function useSteadyHeight(area: Readonly<ShallowRef<HTMLElement | null>>) {
  const height = ref(0)
  let timer: ReturnType<typeof setTimeout>

  return {
    steady: computed(() => ({ minHeight: height.value ? `${height.value}px` : undefined })),
    hold() {
      clearTimeout(timer)
      height.value = area.value?.firstElementChild?.clientHeight ?? 0
    },
    release() {
      timer = setTimeout(() => (height.value = 0), patience)
    },
  }
}
