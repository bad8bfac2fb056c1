/*
 * Holds what can be said of a person with yes or no, and turns it into form rows. `situation` ties
 * a detail to its flag, so the detail shows only beside a yes; `situationRows` then lays question
 * and detail out in turn. The order of the list is the order on the page.
 */
import type { BasePerson } from '@/api/citydata/dxbasepeople'
import { date, dict, longText, text, upTo, yesNo } from '@/components/form/rowKinds'
import type { FormLine, FormRow } from '@/components/form/rows'

/** Something that is said of a person with yes or no. */
export interface Situation {
  flag: string
  name: string
  /** Tells more where the answer is yes. */
  detail?: FormRow<BasePerson>
}

/**
 * `Number` lets the text '1' of a stored record and the number 1 of a ticked field both count as
 * yes. This `when` replaces one that the detail brings along.
 */
const situation = (flag: string, name: string, detail?: FormRow<BasePerson>): Situation => ({
  flag,
  name,
  detail: detail && { ...detail, when: (person) => Number(person[flag]) === 1 },
})

/**
 * The flags are in `blankFlags` as well, which gives a new record its "否"; one that is added here
 * alone would be absent there.
 */
export const situations = [
  situation('localOrNot', '户籍', dict('户籍选项', 'hjxx', 'zdhjxx')),
  situation('isCz', '常住'),
  situation('isLd', '流动'),
  situation('isLs', '留守'),
  situation('isZanZhu', '暂住'),
  situation('isDyzx', '党员中心户'),
  situation('isDysq', '在职党员进社区'),
  situation('isJunShu', '军属', longText('军属内容', 'junShuContent')),
  situation('isJiangFu', '奖扶对象', dict('奖抚选项', 'jfxx', 'jfxx')),
  situation('isYouFu', '优抚', longText('优抚内容', 'youFuContent')),
  situation('isSocialSecurity', '社保', dict('社保选项', 'sbxx', 'zdsbxx')),
  situation('isYiBao', '医保', text('医保号', 'yiBaoId', upTo(200))),
  situation('isJiushiCertificate', '就业失业证书', text('失业就业号', 'shiyehao', upTo(200))),
  situation('isCityThreenos', '城市三无'),
  situation('isLowincome', '低收入'),
  situation('isOrphan', '孤儿'),
  situation('isDibao', '低保'),
  situation('isCanZang', '残障人士'),
  situation('isKongChao', '空巢老人', dict('老人情况', 'elderlySituation', 'zdlrqk')),
  situation('isTeKun', '特困群众'),
  situation('isZhuXiao', '注销', dict('注销原因', 'zhuXiaoReason', 'zdzxyy')),
  situation('isDie', '死亡', date('死亡时间', 'dieTime')),
]

/** Each with a yes and a no, followed by what tells more. */
export const situationRows = situations.flatMap(({ flag, name, detail }): FormLine<BasePerson>[] => [
  yesNo(`是否${name}`, flag),
  ...(detail ? [detail] : []),
])
