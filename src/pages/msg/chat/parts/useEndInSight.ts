import { nextTick, onMounted, onScopeDispose, ref, type Ref } from 'vue'
import { scrollerOf } from '@/components/list/whenNear'

const near = 60

/**
 * Keeps the end of the page in sight whatever grows above it (a message, a picture, the keyboard), unless the user has
 * scrolled away from it.
 */
export function useEndInSight(content: Readonly<Ref<HTMLElement | null>>) {
  let scroller: HTMLElement
  const atEnd = ref(true)
  let lastTop = 0

  const toEnd = () => {
    atEnd.value = true
    scroller.scrollTop = scroller.scrollHeight
  }
  function onScroll() {
    const { scrollHeight, scrollTop, clientHeight } = scroller
    // A hidden page has no place of its own.
    if (!clientHeight) return
    // What has grown meanwhile takes the end further away: only who moves up has left it.
    if (scrollHeight - scrollTop - clientHeight < near) atEnd.value = true
    else if (scrollTop < lastTop) atEnd.value = false
    lastTop = scrollTop
  }
  const resized = new ResizeObserver(() => atEnd.value && toEnd())

  onMounted(() => {
    scroller = scrollerOf(content.value!) as HTMLElement
    scroller.addEventListener('scroll', onScroll, { passive: true })
    resized.observe(scroller)
    resized.observe(content.value!)
  })
  onScopeDispose(() => resized.disconnect())

  /** To be called before something is put above what the user looks at, which then stays where it is. */
  async function holdPlace() {
    const below = scroller.scrollHeight - scroller.scrollTop
    await nextTick()
    scroller.scrollTop = scroller.scrollHeight - below
  }

  return { atEnd, toEnd, holdPlace }
}
