/*
 * Runs sample passwords through the rule list of each strength, expecting no failing rule or a
 * message with the given words.
 */
import { expect, it } from 'vitest'
import { passwordRules } from './passwordRules'
import { failingRule } from './validate'

// 'Cba97531#a' passes because only rising steps of one count as a run. '密' serves as the special
// character, being neither \w nor \s. '底' is no known level, which leaves the signs and the 32
// characters.
it.each([
  { level: '高', right: ['Tq7#mw2Lpz', 'Tq7密mw2Lpz', 'Cba97531#a'] },
  { level: '高', right: [], wrong: { 'Tq7#mw2Lp': '10个字符', abc: '10个字符', 'Tq7#mw2L123': '连续内容' } },
  { level: '高', right: ['Tq7#mw2Laa'], wrong: { 'Tq7#mw2Laaa': '连续重复', 'Tq7+mw2#pz': "'+'" } },
  { level: '中', right: ['Tq7_mw2L'], wrong: { 'Tq7#mw2L': '8个字符', Tq7mABCx: '连续内容' } },
  { level: '低', right: ['123456', '111111'], wrong: { '12345': '6个字符', '123-56': "'-'" } },
  { level: '底', right: ['1'], wrong: { '1+': "'+'", ['密'.repeat(33)]: '32个字符' } },
])('a new password of strength $level: $right, $wrong', ({ level, right, wrong = {} }) => {
  for (const password of right) expect(failingRule(password, passwordRules(level))).toBeUndefined()
  for (const [password, error] of Object.entries(wrong))
    expect(failingRule(password, passwordRules(level))?.errorMessage).toContain(error)
})
