/**
 * The phone's keyboard takes the lower half of the screen: the field that is typed in moves out from under it, and
 * one that grows with its text stays above the bar at the foot of the page.
 */
export function watchKeyboard() {
  const show = (field: Element) => field.scrollIntoView({ block: 'nearest' })
  addEventListener('resize', () => {
    const field = document.activeElement
    if (field?.matches('input, textarea')) show(field)
  })
  // Before the page hears of it, the field still has its height.
  addEventListener(
    'input',
    ({ target: field }) => {
      if (!(field instanceof HTMLTextAreaElement)) return
      const height = field.offsetHeight
      requestAnimationFrame(() => field.offsetHeight > height && show(field))
    },
    true,
  )
}
