/*
 * Words and choices for yes or no, and result tags; null, like whatever isn't 1, reads 否.
 */
import { states } from '@/components/page/states'

export const yesOrNo = (value: unknown) => (String(value) === '1' ? '是' : '否')
export const yesAndNo = [
  { value: 1, label: '是' },
  { value: 0, label: '否' },
]

export const { state: result } = states('spResult', { 1: ['已通过', 'success'], 0: ['未通过', 'warning'] })
