import { pinyin } from 'pinyin-pro'

/** The initials of a text's syllables and its whole pinyin: "张三" gives "ZS" and "ZHANGSAN". Signs that are neither read nor Latin are left out. */
export function toPinYin(text: string): [initials: string, full: string] {
  const parts = Array.from(text, (sign) => {
    if (/[A-Za-z\d -]/.test(sign)) return [sign, sign] as const
    const syllable = /\p{Script=Han}/u.test(sign) ? pinyin(sign, { toneType: 'none', v: true }).toUpperCase() : ''
    return [syllable.slice(0, 1), syllable] as const
  })
  return [joined(parts.map(([initial]) => initial)), joined(parts.map(([, syllable]) => syllable))]
}

const dashed = (text: string) => text.replaceAll(' ', '-').replaceAll(/(?!^)-+/g, '-')
const joined = (parts: string[]) => dashed(parts.join(''))

/** "é" is found by "e". */
const folded = (text: string) => text.normalize('NFD').replaceAll(/\p{Mn}/gu, '')

/** Whether a text holds what was typed, as it is written or as it is read. */
export function matches(text: string, typed: string) {
  const term = folded(typed).toUpperCase()
  if (!term.trim()) return true
  const plain = folded(text)
  const places = [...toPinYin(plain).map((read) => read.toUpperCase()), plain.toUpperCase()]
  return places.some((place) => place.includes(dashed(term))) || places[2]!.includes(term)
}
