import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { trees } from './trees'

export default (server: Server) => {
  server.get('admin/menu/getUserTopMenu', ({ query, user }) => {
    const tree = trees[query.routerPath ?? '']
    if (!tree) throw refuse('没有找到该菜单')
    return server.can(user, 'DXROLE_WORK') ? [...tree.staff, ...tree.everybody] : tree.everybody
  })
}
