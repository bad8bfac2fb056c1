/*
 * Serves form definitions and stores what users fill in. The definitions are JSON texts: one
 * complete, one with faulty columns, and one cut off so that it cannot even be parsed.
 */
import type { ServerForm } from '../../../src/api/core/serverform'
import type { FilledForm } from '../../../src/api/core/serverformrecord'
import type { Server } from '../../core/server'
import { broken, everything, projects } from './definitions'

/** Forms designed in the administration, and what was filled in. */
export default (server: Server) => {
  server.table<ServerForm>('core/serverform', {
    see: 'everyone',
    rows: [
      { id: 1, name: '困难家庭帮扶申请', formConfig: JSON.stringify(everything) },
      { id: 2, name: '设置有误的表单', formConfig: JSON.stringify(broken) },
      { id: 3, name: '无法读取的表单', formConfig: '{"column": [' },
    ],
  })
  // Answers a post, because the project column asks with dicMethod 'post'; the query sent along is
  // not looked at.
  server.post('core/serverform/projects', () => projects)

  server.table<FilledForm>('core/serverformrecord', {
    see: 'city',
    add: 'users',
    change: 'owner',
    fixed: ['userName'],
    rows: [],
    // The name comes from the account, whatever the sender wrote.
    adding: (row, { user }) => (row.userName = user.nickname),
  })
}
