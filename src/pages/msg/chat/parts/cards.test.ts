/*
 * Checks which messages count as cards and where a tap on them leads. Navigation and the notary
 * server are mocked, so each case builds a message, takes its card from `cardOf`, opens it and
 * looks at the call that `navTo` got.
 */
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, expect, test, vi } from 'vitest'
import type { ImMessage } from '@/api/core/immsg'
import { navTo } from '@/core/navigation'
import { cardOf, noteOf } from './cards'

vi.mock('@/core/navigation', () => ({ navTo: vi.fn() }))
/** A draft by now; of others the server says nothing. */
vi.mock('@/api/cityservice/legalservicenotarization', () => ({
  notaryApi: { getObj: async (id: number) => (id === 3 ? { code: 0, data: { id, applyState: 8 } } : { code: 1 }) },
}))
// Outside a component a store needs an active Pinia; a new one for each test carries no state
// over.
beforeEach(() => setActivePinia(createPinia()))

const message = (rest: Partial<ImMessage>) =>
  ({ msgState: '1', receiveCode: '通知', businessId: 7, ...rest }) as ImMessage
const notary = (id: number, applyState: unknown) => ({
  msgType: '公证预约',
  msgParameter: JSON.stringify({ id, applyState }),
})
const consultation = { receiveCode: '法律咨询', msgParameter: '3:2' }
const link = JSON.stringify({ appUrl: 'views/a/b?id=1' })

// Each row has a message, the end of the expected path and part of the query. No path means that
// the card exists but leads nowhere. The message for notary 3 says state 5 while the server
// answers 8, and 8 must win; for 4 the server refuses, so the message's own state counts.
test.each<[Partial<ImMessage>, string | undefined, object?]>([
  [{ msgType: '催办' }, 'workflowApply', { type: 'Open', id: 7 }],
  [{ msgType: '任务派发' }, 'rwpf-view', { id: 7 }],
  [notary(3, 5), 'yuyueshenqing', { id: 3, applyState: 8 }],
  [notary(4, 2), 'gongzhengfuwuxq', { id: 4, pagetype: 2 }],
  [notary(4, '5'), 'gongzhengfuwuSubmitState', { id: 4, pagetype: 2 }],
  [{ msgType: '公证预约', msgParameter: 'null' }, undefined],
  [{ msgType: '律师回复', ...consultation }, 'consule/detail', { id: '3', zixunUserId: '2' }],
  [{ msgType: '用户咨询', ...consultation, msgParameter: '3' }, undefined],
  [{ msgType: '会议' }, undefined],
  [{ msgType: '文件', msgParameter: link }, 'views/a/b?id=1'],
])('the card of %o leads to %s', async (given, page, query) => {
  // The mock is shared by the rows; a call left from an earlier one would pass for this one's.
  vi.mocked(navTo).mockClear()
  const card = cardOf(message(given))!
  await card.open?.(message(given))
  if (!page) return expect(navTo).not.toHaveBeenCalled()
  const [path, sent] = vi.mocked(navTo).mock.lastCall!
  // The question mark of a link is escaped to be matched as such.
  expect(path).toMatch(new RegExp(`${page.replace('?', '\\?')}$`))
  if (query) expect(sent).toMatchObject(query)
})

test.each<[string, Partial<ImMessage>]>([
  ['a text', { msgType: '文本', msgParameter: '' }],
  ['a picture, whatever comes with it', { msgType: '图片', msgParameter: link }],
  ['a reply outside the channel of consultations', { msgType: '律师回复', msgParameter: '3:2' }],
  ['one with a parameter that is no object', { msgType: '其他', msgParameter: 'null' }],
  ['one named like a property of all objects', { msgType: 'constructor' }],
])('%s is no card', (_, given) => {
  // 'constructor' is found on every object, so a plain lookup would return a function here.
  expect(cardOf(message(given))).toBeUndefined()
})

test('a recalled card leaves only its trace', () => {
  expect(noteOf(message({ msgType: '会议', msgState: '0', sendUserName: '陈建国' }))).toBe(
    '---陈建国撤回了一条消息 ---',
  )
})
