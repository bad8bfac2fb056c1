/*
 * Turns an event's state and source codes into labels, with defaults for codes that the tables
 * lack.
 */
import type { WorkEvent } from '@/api/core/workeventinfo'

const states: Record<string, { name: string; colour: string }> = {
  0: { name: '未受理', colour: 'theme-deep' },
  1: { name: '办理中', colour: 'link' },
  2: { name: '挂起中', colour: 'text-3' },
  8: { name: '已办结', colour: 'success' },
  9: { name: '不予受理', colour: 'danger' },
  10: { name: '已撤销', colour: 'text-3' },
}
/** Saved, but nobody has it: it gets its number when it is sent. */
const unsent = { name: '还没有提交', colour: 'danger' }
/**
 * The unsent case is tested before the table, which would call the same event 办理中: source 2, state
 * 1 and no code yet. An unknown state gets an empty name.
 */
export function stateOf({ eventState, eventSource, eventCode }: WorkEvent) {
  if (Number(eventSource) === 2 && Number(eventState) === 1 && !eventCode) return unsent
  return states[eventState] ?? { name: '', colour: 'link' }
}
/**
 * Object.entries lists integer keys in ascending order and as strings, so the values run '0', '1',
 * '2', '8', '9', '10'.
 */
export const stateChoices = Object.entries(states).map(([value, { name }]) => ({ name, value }))

const sources: Record<string, [string, string]> = { 1: ['群众', '上报'], 2: ['登记', '受理'], 3: ['部门', '报送'] }
export const sourceOf = ({ eventSource }: WorkEvent) => sources[eventSource] ?? ['其他', '来源']
