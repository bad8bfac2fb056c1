import { pinyin } from 'pinyin-pro'

/** The letter under which a name stands in a list. */
export const firstLetter = (name: string) =>
  pinyin(name, { pattern: 'first', toneType: 'none', surname: 'head' }).charAt(0).toUpperCase()
