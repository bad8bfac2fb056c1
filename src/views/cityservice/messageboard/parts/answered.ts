import { type CitizenMessage, messageBoardApi } from '@/api/cityservice/dxmessageboard'
import { messageReplyApi } from '@/api/cityservice/dxmessagereply'
import { longText, upTo } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import { type ApiResponse, dataOf, succeeded } from '@/utils/request'
import { rows as message } from './message'

/** A message with its answer. */
export type Answered = CitizenMessage & { rcontant: string }

export const rows: FormLine<Answered>[] = [
  ...message.map((row) => ({ ...row, viewMode: true })),
  longText('回复内容', 'rcontant', upTo(2000), { required: '请填写回复信息！！' }),
]

export async function load({ id = '' }): Promise<ApiResponse<Answered | null>> {
  const found = await messageBoardApi.getObj(id)
  if (!succeeded(found) || !found.data) return { ...found, data: null }
  const answer = dataOf(await messageReplyApi.getByboardId(id))
  return { ...found, data: { ...found.data, rcontant: answer?.rcontant ?? '' } }
}
