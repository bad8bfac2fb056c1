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

const kinds: Record<string, [letter: string, meaning: string, colour: string]> = {
  jwry: ['外', '境外人员', 'rgb(255, 133, 135)'],
  xmsf: ['释', '刑满释放人员', 'rgb(252, 114, 163)'],
  sqjz: ['矫', '社区矫正人员', 'rgb(251, 185, 37)'],
  jsza: ['精', '精神障碍患者', 'rgb(153, 199, 99)'],
  xdry: ['吸', '吸毒人员', 'rgb(95, 209, 219)'],
  azbry: ['艾', '艾滋病危险人员', 'rgb(97, 176, 255)'],
  zdqsn: ['青', '重点青少年', 'rgb(175, 137, 224)'],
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

/** For the population kinds among the members, which are the keys; most kinds have no badge. */
export const kindBadges = (found: object | null, without?: string) =>
  Object.keys(found ?? {}).flatMap((kind): Badge[] => {
    const [letter, meaning, colour] = (kind !== without && kinds[kind]) || []
    return letter ? [{ letter, meaning: meaning!, colour: colour! }] : []
  })
