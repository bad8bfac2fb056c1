import { type KindKey, kindKeys, kindOf, markOf } from '@/api/citydata/personKinds'

/** A letter that stands for something about a family or its members. */
export interface Badge {
  letter: string
  meaning: string
  colour: string
  filled?: boolean
}

type Letters = Record<string, [letter: string, meaning: string]>

const dwellings: Letters = {
  '01': ['自', '自购房屋'],
  '02': ['租', '租赁房屋'],
  '03': ['建', '自建房'],
  '05': ['单', '单位宿舍'],
  '06': ['临', '临时性宿舍'],
  '07': ['农', '农民工公寓'],
  '99': ['其', '其他'],
}

const specials: Letters = {
  '01': ['残', '残疾家庭'],
  '02': ['低', '低保家庭'],
  '03': ['空', '空巢家庭'],
  '04': ['失', '失独家庭'],
  '05': ['党', '党员家庭'],
  '06': ['高', '高龄老人'],
  '07': ['矫', '社区矫正'],
  '08': ['荣', '光荣之家'],
}

const filledFrom = (letters: Letters, colour: string) => (codes?: string | null) =>
  (codes ?? '')
    .split(',')
    .filter(Boolean)
    .map((code): Badge => {
      const [letter = '', meaning = ''] = letters[code] ?? []
      return { letter, meaning, colour, filled: true }
    })

export const dwellingBadges = filledFrom(dwellings, 'rgb(24, 145, 105)')
export const specialBadges = filledFrom(specials, 'rgb(194, 171, 16)')

/** For the kinds of persons among the members, which are the keys; not all of them have a badge. */
export const kindBadges = (found: object | null, without?: KindKey) =>
  Object.keys(found ?? {}).flatMap((mark): Badge[] => {
    const key = kindKeys.find((one) => one !== without && markOf(one) === mark)
    const { name = '', badge } = key ? kindOf(key) : {}
    return badge ? [{ letter: badge[0], meaning: name, colour: badge[1] }] : []
  })
