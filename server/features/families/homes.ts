/*
 * Tells where a person lives, what the estate is like and how warm the flat is. Each route goes
 * through homesOf, which first decides whether the user may ask about this id number and then
 * follows the links from person to family to house. The questions about estate and heating then
 * pick the home in the community asked for.
 */
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { deptOf } from '../../city/departments'
import { addresses, below } from '../grids/addresses'
import { familiesOf, linksOf } from './household'

/** Where a person lives. Residents learn it of themselves, once it is sure who they are. */
export default (server: Server) => {
  const tree = addresses(server)

  function homesOf(idCard: unknown, user: Account) {
    // Asking about oneself takes DXROLE_REALNAME, about others DXROLE_CITY. Whoever has the latter
    // may also ask about his own number without the former.
    const isOwn = idCard === user.idcard && server.can(user, 'DXROLE_REALNAME')
    if (!isOwn && !server.can(user, 'DXROLE_CITY')) throw refuse('您没有权限查询他人信息')
    return linksOf(server)
      .rows.filter(({ idcard }) => idcard === idCard)
      .flatMap(({ familyId }) => {
        // A link whose family or house can't be found is skipped, so one stale entry doesn't spoil
        // the answer for the other homes.
        const house = tree.find(familiesOf(server).find(familyId)?.entityId)
        return house ? [{ familyId, deptId: deptOf(house.deptName), house }] : []
      })
  }

  for (const list of ['getFamilyInfoByIdCard', 'getDataScopeFamilyInfoByIdCard'])
    server.get(`citydata/dxbasepeople/${list}/:idCard`, ({ params, user }) =>
      homesOf(params.idCard, user).map(({ house: { typeCode, ywMc, ywMcPath }, ...home }) => ({
        ...home,
        typeCode,
        ywMc,
        ywMcPath,
      })),
    )

  /** A person's house in one community. */
  const homeIn = ({ idCard, deptId }: { idCard?: unknown; deptId?: unknown }, user: Account) =>
    homesOf(idCard, user).find((home) => String(home.deptId) === String(deptId))?.house

  server.post('citydata/dxbaseentitymain/getEntityMainIdByIdCardAndDeptId', ({ body, user }) => {
    const house = homeIn(body(), user)
    // The first part of the path names the compound: 柳荫花园->2号楼->2-301 leads to 柳荫花园. It is looked
    // up by name, so names of compounds have to be unique. Without a home in that community the
    // answer is null.
    const compound = tree.rows.find(({ ywMc }) => ywMc === house?.ywMcPath.split('->')[0])
    if (!compound) return null
    const { ywMc: name, deptName, contactName, contactTel } = compound
    const buildings = below(server, compound.id).filter(({ typeCode }) => typeCode === 'entity_building').length
    return {
      name,
      jianjie: `<p>${name}位于${deptName}${buildings ? `，共有${buildings}栋楼` : ''}。院内有快递柜、充电车棚和健身场地，物业每天八点至二十点值班。</p>`,
      mapList: contactName ? [{ name: contactName, mobile: contactTel }] : [],
    }
  })
  /** Only flats are heated from the city's network. */
  server.post('citydata/dxbaseentitymain/getHeatingTemperature', ({ body, user }) => {
    const house = homeIn(body(), user)
    // Made up from the floor and always between 20.5 and 22.5: floor 3 gives 20.5℃, floor 4 gives
    // 21.5℃. A house without a floor gets null.
    return house?.floor ? `${20 + (house.floor % 3)}.5℃` : null
  })
}
