/*
 * Answers the request for a user's top menu: any router path except people_home is refused, and
 * the groups are chosen by the user's rights and the platformSub header.
 */
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'

export default (server: Server) => {
  server.get('admin/menu/getUserTopMenu', ({ query, user, request }) => {
    if (query.routerPath !== 'people_home') throw refuse('没有找到该菜单')
    return server.menus.groups(user, (right) => server.can(user, right), request.headers.get('platformSub'))
  })
}
