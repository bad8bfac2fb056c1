/** What a text begins with: enough to tell one matter from the next. */
export const beginningOf = (text = '') => text.split(/[，。；！？\s]/)[0]!.slice(0, 20)
