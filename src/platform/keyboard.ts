/** The phone's keyboard takes the lower half of the screen: the field that is typed in moves out from under it. */
export function watchKeyboard() {
  addEventListener('resize', () => {
    const field = document.activeElement
    if (field?.matches('input, textarea')) field.scrollIntoView({ block: 'nearest' })
  })
}
