import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import awaited from './awaited'

export default (server: Server) => {
  awaited(server)
  server.get('admin/menu/getUserTopMenu', ({ query, user, request }) => {
    if (query.routerPath !== 'people_home') throw refuse('没有找到该菜单')
    return server.menus.groups(server.can(user, 'DXROLE_WORK'), request.headers.get('platformSub'))
  })
}
