import type { Server } from '../../core/server'
import { advice } from './advice'
import { bindings } from './bindings'
import { demands } from './demands'
import { clerkRole } from './office'
import { posts } from './posts'

/** What the federation of commerce does for enterprises. */
export default (server: Server) => {
  server.role({ roleId: 310, roleCode: clerkRole, roleName: '工商联工作人员' }, ['official'])
  const pages = 'views/cityservice/gsl'
  server.menu('企业服务', [['企业名录', 'search', 'teal', `${pages}/gslenterpriseinfo/applyIndex`, 'signedIn']])
  // Each deployment has one of the two portals; demands are a tile of the newer one.
  server.menu('企业服务', [['企业服务中心', 'company', 'blue', `${pages}/newgsl/index`]], { platformSub: 'norvik' })
  server.menu(
    '企业服务',
    [
      ['民企服务平台', 'company', 'orange', `${pages}/index`],
      ['企业诉求', 'complaint', 'blue', `${pages}/newgsl/gslcorporatedemands/index`, 'signedIn'],
    ],
    { except: 'norvik' },
  )
  bindings(server)
  posts(server)
  advice(server)
  demands(server)
}
