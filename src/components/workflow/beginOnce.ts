import { workflowYwMainApi, type YwMain } from '@/api/core/workflowywmain'
import { useUserStore } from '@/store/user'
import { type ApiResponse, succeeded } from '@/utils/request'

const begun = new Map<string, Pick<YwMain, 'id' | 'ywMainCode'>>()

/**
 * Begins a workflow about a record that another call links to it; answers nothing where that was refused. Where the other
 * call fails, the next try goes on with the same instance, unless that was withdrawn or has ended meanwhile.
 */
export async function beginOnce(record: { id: number | string }, wfCode: string, formData: object, taskId = '') {
  const key = `${wfCode} ${record.id}`
  const known = begun.get(key)
  if (known) {
    const found = await workflowYwMainApi.getYwConfig(known.id)
    if (!succeeded(found)) return undefined
    if (found.data?.ywMain.ywState === '办理中') return known
  }
  const { userId } = useUserStore()
  const reply = await workflowYwMainApi.InsetYwCreate({ wfCode, userId, formData: JSON.stringify(formData), taskId })
  if (!succeeded(reply)) return undefined
  begun.set(key, reply.data.ywMain)
  return reply.data.ywMain
}

/** Stores a record with the workflow that its field `by` names; a server may have linked them by itself, and refuse. */
export async function link<Row extends { id: number }>(
  api: { putObj: (row: Row) => Promise<ApiResponse>; getObj: (id: number) => Promise<ApiResponse<Row>> },
  row: Row,
  by: keyof Row,
) {
  return succeeded(await api.putObj(row)) || (await api.getObj(row.id)).data?.[by] === row[by]
}
