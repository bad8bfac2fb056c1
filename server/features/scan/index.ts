/*
 * Keeps a table of scannable codes and answers what a scanned one means. The home tile opens the
 * scanner, which can ask by the id it has read; administrators look after the table itself.
 */
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { administered } from '../../core/table'

export interface QrCodeRecord {
  /** What the code holds. */
  id: string
  name: string
  status: 0 | 1
  /**
   * Tells how value is to be read: in the rows below, a page of the app for Router and a web
   * address for Url.
   */
  action: 'Router' | 'Url' | 'String' | 'Json'
  value: string
}

const rows: QrCodeRecord[] = [
  {
    id: '7c1e5a90-3b42-4f6d-9a18-2e64c0d7b351',
    name: '帮助与反馈',
    status: 0,
    action: 'Router',
    value: 'views/admin/about/feedback',
  },
  {
    id: '0d94b2f7-6e13-4c8a-b5d2-91f3a7e0c468',
    name: '市政务网站',
    status: 0,
    action: 'Url',
    value: 'https://www.lanchuan.example/',
  },
  {
    id: 'e58f13c6-a270-4b9e-8d41-5c07f6b2931d',
    name: '去年的活动签到',
    status: 1,
    action: 'Router',
    value: 'pages/index/halvet-people/index',
  },
]

/** Codes whose meaning the server keeps. Another feature adds its own to the same table. */
export default (server: Server) => {
  server.homeTiles('便民服务', [['扫一扫', 'Scan', 'scan', 'Red', '/scan']])
  const codes = server.table<QrCodeRecord>('core/qrcoderecord', { see: 'admin', ...administered, rows })

  // An unknown id is refused. A known one gives back only what is needed to act on it, without the
  // name, and with the status for the caller to judge.
  server.open.get('core/qrcoderecord/getByGuid/:id', ({ params }) => {
    const code = codes.find(params.id)
    if (!code) throw refuse('不能识别的二维码')
    const { status, action, value } = code
    return { status, action, value }
  })
}
