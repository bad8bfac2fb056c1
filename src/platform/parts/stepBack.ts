/**
 * Steps back in the browser's history over entries of the app alone. A page shown in a frame lays entries of its own
 * between them, and `history.go` would move the frame instead.
 */
export function stepBack(steps = 1) {
  const navigation = window.navigation as Navigation | undefined
  const entry = navigation?.entries()[(navigation.currentEntry?.index ?? 0) - steps]
  if (entry) navigation!.traverseTo(entry.key)
  else history.go(-steps)
}
