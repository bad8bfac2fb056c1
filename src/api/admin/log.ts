import { request } from '@/utils/request'

/** What a user did that is worth keeping. */
interface LogRecord {
  title: string
  /** Who did it. */
  createBy: string
  /** What it was done to: a room, an address. */
  requestUri: string
}

const fixed = { type: '0', serviceId: 'app', tenantId: 1, exception: '' }

export const logApi = {
  addLog: (record: LogRecord) =>
    request.post('admin/log/saveLog', { ...fixed, ...record }, { isPrompt: false, load: false }),
}
