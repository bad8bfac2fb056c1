/**
 * Makes the title of a card that opens at a tap a button: for keys and for who listens. The click goes on to the card.
 * With the role on the card itself, nothing within it could be heard or reached by itself.
 */
export const pressable = {
  role: 'button',
  tabindex: 0,
  onKeydown(event: KeyboardEvent) {
    if (event.key !== 'Enter' && event.key !== ' ') return
    event.preventDefault()
    ;(event.currentTarget as HTMLElement).click()
  },
}
