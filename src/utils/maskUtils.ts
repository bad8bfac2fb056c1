/** Personal data on display: the ends stay readable, stars stand for what lies between. */

/** Numbers come from servers that keep a phone number as one. */
type Text = string | number | null | undefined

/** Also a text that is no longer than its ends gets something hidden. */
const keepEnds = (first: number, stars: number, last: number) => (text: Text) => {
  const characters = [...String(text ?? '')]
  if (characters.length < first + last) return text
  const less = characters.length === first + last ? 1 : 0
  return characters.slice(0, first - less).join('') + '*'.repeat(stars) + characters.slice(less - last).join('')
}

export const tmIdCard = keepEnds(4, 12, 2)
export const tmPhone = keepEnds(3, 4, 4)

export function tmName(name: Text) {
  if (!name) return name
  const characters = [...String(name).trim()]
  if (characters.length < 2) return characters.join('')
  return `${characters[0]}*${characters.length > 2 ? characters.at(-1) : ''}`
}

/** By the names under which displays ask for them. */
export const masks = { tmName, tmIdCard, tmPhone }
export type MaskKind = keyof typeof masks
