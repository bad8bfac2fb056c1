/*
 * Holds what the pages of the message board share: the card for lists, the form rows and the test
 * for an answer. Name and phone can only be read in the form, while type and content are required.
 */
import { type CitizenMessage, messageBoardApi } from '@/api/cityservice/dxmessageboard'
import { deletes } from '@/components/page/buttons'
import { dict, longText, must, text, upTo } from '@/components/form/rowKinds'
import type { RecordButton } from '@/components/page/press'
import type { RecordCard } from '@/components/page/recordList'
import { states } from '@/components/page/states'

type Message = CitizenMessage

/**
 * Only a `status` of 1 counts as answered. `isAnswered` comes from the same table as the tag, so
 * the two can't disagree.
 */
const { state, at } = states('status', { 1: ['已回复', 'success'], other: ['未回复', 'warning'] })
export const isAnswered = at(1)

/**
 * Every list gets the delete button first, followed by the buttons the page adds.
 */
export const card = (...buttons: RecordButton<Message>[]): RecordCard<Message> => ({
  title: ({ userName }) => `姓名：${userName}`,
  state,
  lines: [
    { label: '留言类型: ', value: 'type', dictionary: 'zq_lylx' },
    // The sender's list would show the same name on every card.
    { label: '留言内容: ', value: 'content', written: true },
    { label: '联系方式: ', value: 'tel' },
    { label: '留言时间: ', value: 'createTime' },
  ],
  buttons: [deletes(messageBoardApi.delObj, '确认删除该条留言?', '删除成功！！'), ...buttons],
})

export const rows = [
  text<Message>('姓名', 'userName', { viewMode: true }),
  text<Message>('联系方式', 'tel', { viewMode: true }),
  dict<Message>('留言类型', 'type', 'zq_lylx', must),
  longText<Message>('留言内容', 'content', must, upTo(2000)),
]
