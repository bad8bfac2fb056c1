/*
 * Feeds replyFrom one record with many spellings of ids, texts and times, then replies without
 * data, pages and a reply without a code.
 */
import { expect, it } from 'vitest'
import { replyFrom } from './alike'

it('reads in one way what servers write in several', () => {
  // msgId has 19 digits, more than the 15 that become a number, and '007' would lose its zeros.
  // yiBaoId is exempt although it ends in id.
  const data = {
    id: '3001',
    msgId: '1745628374650192837',
    wxOpenid: '007',
    userIds: ['1', 2],
    roleIds: 5,
    userId: '1,2',
    phone: 13800000005,
    msgContent: 12,
    yiBaoId: '153000218',
    children: [{ pid: '0', remark: null }],
    files: null,
    createTime: '2027-01-02T09:30:00',
    endTime: '2027-01-02T01:30:00.000Z',
  }
  // The time with a Z comes out eight hours later, so this expects a clock at UTC+8.
  const read = {
    id: 3001,
    msgId: '1745628374650192837',
    wxOpenid: '007',
    userIds: [1, 2],
    roleIds: '5',
    userId: '1,2',
    phone: '13800000005',
    msgContent: '12',
    yiBaoId: '153000218',
    children: [{ pid: 0 }],
    files: [],
    createTime: '2027-01-02 09:30:00',
    endTime: '2027-01-02 09:30:00',
  }
  // The strict comparison also fails on keys left as undefined: msg and remark have to be gone,
  // while files is named as a list and becomes empty.
  expect(replyFrom({ code: '0', msg: null, data }, ['files'])).toStrictEqual({ code: '0', data: read })
  expect(replyFrom({ code: 0 })).toStrictEqual({ code: 0, data: null })
  const asked = { current: 1, size: 10 }
  expect(replyFrom({ code: 0, data: null }, [], asked)).toMatchObject({ data: { total: 0, records: [] } })
  // A failed reply gets no empty page, even when one was asked for.
  expect(replyFrom({ code: 1, data: null }, [], asked)).toStrictEqual({ code: 1, data: null })
  const page = { total: '0', size: '10', records: null }
  expect(replyFrom({ code: 0, data: page })).toStrictEqual({ code: 0, data: { total: '0', size: '10', records: [] } })
  expect(replyFrom({ access_token: 'a', user_info: { id: '2' } })).toEqual({ access_token: 'a', user_info: { id: 2 } })
})
