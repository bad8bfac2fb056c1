/*
 * Joins a message with its answer into one record, and gives the form that shows the first and
 * edits the second.
 */
import { type CitizenMessage, messageBoardApi } from '@/api/cityservice/dxmessageboard'
import { messageReplyApi } from '@/api/cityservice/dxmessagereply'
import { longText, upTo } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import { type ApiResponse, dataOf, succeeded } from '@/utils/request'
import { isAnswered, rows as message } from './message'

/** A message with its answer. */
export type Answered = CitizenMessage & { rcontant: string }

/**
 * `viewMode` comes after the spread, so even the rows a sender could edit are locked here.
 */
export const rows: FormLine<Answered>[] = [
  ...message.map((row) => ({ ...row, viewMode: true })),
  longText('回复内容', 'rcontant', upTo(2000), { required: '请填写回复信息！！' }),
]

export async function load({ id = '' }): Promise<ApiResponse<Answered | null>> {
  const found = await messageBoardApi.getObj(id)
  // Keeps the code and message of the failed reply for the caller.
  if (!succeeded(found) || !found.data) return { ...found, data: null }
  const reply = await messageReplyApi.getByboardId(id)
  // Where there is none yet, a refusal keeps nobody from answering.
  const answer = isAnswered(found.data) ? dataOf(reply) : reply.data
  // A missing answer becomes an empty text, so the field starts blank.
  return { ...found, data: { ...found.data, rcontant: answer?.rcontant ?? '' } }
}
