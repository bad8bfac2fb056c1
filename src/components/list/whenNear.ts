export function scrollerOf(element: Element) {
  let parent = element.parentElement
  while (parent && !/auto|scroll/.test(getComputedStyle(parent).overflowY)) parent = parent.parentElement
  return parent
}

/**
 * Tells when an element comes near what its scroll area shows, and when it leaves; with its height. Says nothing
 * while the page is hidden, so that a page comes back as it was left.
 */
export function whenNear(element: Element, margin: string, tell: (near: boolean, height: number) => void) {
  const observer = new IntersectionObserver(
    (entries) => {
      const { isIntersecting, boundingClientRect } = entries.at(-1)!
      if (boundingClientRect.width) tell(isIntersecting, boundingClientRect.height)
    },
    { root: scrollerOf(element), rootMargin: `${margin} 0px` },
  )
  observer.observe(element)
  return () => observer.disconnect()
}
