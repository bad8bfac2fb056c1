/*
 * Holds the words used for people under control and turns such words into coloured tags, looked up
 * by exact text.
 */
import type { StateTag } from '@/components/form/rows'

export const identities = '密接 次密接 阳性病例 红管人员 自测阳性 无症状 普通人员 管控人员 确诊 康复 死亡'.split(' ')
export const controlStates = '健康检测 居家隔离 集中隔离 待转运 转运中 解除隔离 解除检测 医学治疗'.split(' ')
export const diagnoses = ['轻型', '普通型', '重症性', '危重型']

const colours: Partial<Record<NonNullable<StateTag['type']>, string[]>> = {
  success: ['康复', '医学治疗', '是'],
  warning: ['已转运', '健康监测', '居家隔离', '集中隔离', '密接', '次密接', '管控人员'],
  danger: ['阳性病例', '无症状', '确诊', '待转运'],
}

/** What is said of somebody under control, each word in its colour. */
export const tagsOf = (...words: (string | null | undefined)[]): StateTag[] =>
  words.flatMap((text) => {
    // Unknown values yield no tag rather than an empty one.
    if (!text) return []
    // A word that no colour lists, such as 死亡, becomes `default`.
    const [type = 'default'] = Object.entries(colours).find(([, known]) => known.includes(text)) ?? []
    return [{ text, type: type as StateTag['type'], over: text === '死亡' }]
  })
