/*
 * Gives the district, street and community staff their roles and the menu entry, then sets up each
 * part of the feature on the one server they share.
 */
import type { Server } from '../../core/server'
import cards from './cards'
import identities from './identities'
import isolations from './isolations'
import office from './office'
import people from './people'
import records from './records'
import resources from './resources'
import screening from './screening'
import transfers from './transfers'

/** People under control, and all that is done about them. */
export default (server: Server) => {
  server.role({ roleId: 601, roleCode: 'ROLE_CO_QU', roleName: '区级疫情防控员' }, ['official', 'staff31'])
  server.role({ roleId: 602, roleCode: 'ROLE_CO_JIEDAO', roleName: '街道疫情防控员' }, ['staff25', 'staff26'])
  server.role({ roleId: 603, roleCode: 'ROLE_CO_SHEQU', roleName: '社区疫情防控员' }, ['worker', 'staff21'])
  // Steps that a district handles are given to the holders of ROLE_CO_QU, so without them nobody
  // could approve.
  server.grant('ROLE_CO_QU', ['DXROLE_CO_QUJILD', 'DXROLE_CO_QUJICZ'])
  server.grant('ROLE_CO_JIEDAO', ['DXROLE_CO_JIEDAOLD', 'DXROLE_CO_JIEDAOCZ'])
  server.grant('ROLE_CO_SHEQU', ['DXROLE_CO_SHEQULD', 'DXROLE_CO_SHEQUCZ', 'DXROLE_CO_SHEQUZY'])
  server.menu('疫情防控', [['重点人员统计', 'people', 'orange', 'views/halvet/epidemic/personnelCount', 'signedIn']], {
    city: true,
  })
  // Fills the table in which the workflows further down find their people, so it comes before
  // them.
  people(server)
  records(server)
  resources(server)
  screening(server)
  transfers(server)
  identities(server)
  isolations(server)
  cards(server)
  office(server)
}
