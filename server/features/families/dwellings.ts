/*
 * Answers how many households and people live at the places of the address tree, and who they are.
 * A request names either a grid, a parent or a single item; from there the code gathers what lies
 * below, then the families at those places, then their living members. Figures are worked out anew
 * for each request, so they follow changes to families and people without any upkeep.
 */
import type { EntityCounts, GridScope, LayoutCell } from '../../../src/api/citydata/dxbasegrid'
import type { Family } from '../../../src/api/citydata/dxbasefamily'
import type { Server } from '../../core/server'
import { addresses, below, type Entity } from '../grids/addresses'
import { isAlive } from '../persons/people'
import { familiesOf, marksOf, membersOf } from './household'

/** Who lives where, as the pages ask that lead from a grid down to its families. */
export default (server: Server) => {
  const { city } = server
  const tree = addresses(server)
  const families = familiesOf(server)

  // Needs no more than an id, so the parameters of a route can stand in for an item. toReversed
  // makes a copy and leaves the list from the table in its order.
  const familiesAt = (places: Pick<Entity, 'id'>[]) =>
    places.flatMap(({ id }) => families.having('entityId', id).toReversed())
  // The dead keep their link to the family but drop out of its lists and counts.
  const livingIn = ({ id }: Family) => membersOf(server, id).filter(({ person }) => isAlive(person))
  /** Whoever belongs to two families counts once. */
  const peopleOf = (some: Family[]) => [...new Set(some.flatMap(livingIn).map(({ person }) => person))]

  /** What a question is about: the items that it names, and all that lies in them. */
  function scopeOf({ gridId, queryType, pId }: Partial<GridScope>) {
    // For 'village' these are the items of the grid that have no parent, for other types the
    // children of pId. Parents are compared as text, so 12 and '12' mean the same item.
    const top = tree.rows.filter((row) =>
      queryType === 'village' ? row.gridId === Number(gridId) && !Number(row.pid) : String(row.pid) === String(pId),
    )
    return { top, all: top.flatMap((row) => [row, ...below(server, row.id)]) }
  }

  city.post('citydata/dxbaseentitymain/getEntityListByGridId', ({ body }) =>
    scopeOf(body<GridScope>()).top.map((row) => {
      // The item itself is put beside what lies below it, since a family may be registered on it
      // directly.
      const here = familiesAt([row, ...below(server, row.id)])
      // A family without living members still counts as a household but adds no resident. People
      // are counted once for each row, so somebody with homes in two rows is in both, and the rows
      // may add up to more than residentNum in getPageCountList.
      return { ...row, householdNum: here.length, residentNum: peopleOf(here).length }
    }),
  )

  city.post('citydata/dxbaseentitymain/getPageCountList', ({ body }): EntityCounts => {
    const { all } = scopeOf(body<GridScope>())
    const people = peopleOf(familiesAt(all))
    const count = (type: string) => all.filter(({ typeCode }) => typeCode === type).length
    // Whoever isn't marked '1' counts as flownum, also when the field is empty, so both figures
    // add up to residentNum: of five people with three marked, two are left.
    const registered = people.filter(({ localOrNot }) => String(localOrNot) === '1').length
    return {
      entity_village: count('entity_village'),
      entity_bungalow: count('entity_bungalow'),
      entity_building: count('entity_building'),
      entity_single: count('entity_single'),
      residentNum: people.length,
      hujiNum: registered,
      flownum: people.length - registered,
    }
  })

  /** Families with the same special kinds are one group. */
  city.post('citydata/dxbasefamily/getSpecialFamily', ({ body }) => {
    const found = familiesAt(scopeOf(body<GridScope>()).all)
    // The key is the whole text, not its single codes: '02' and '02,05' are two groups, and so are
    // '02,05' and '05,02'. Families with an empty text form a group as well.
    const groups = new Map<string, number>()
    for (const { special } of found) groups.set(special, (groups.get(special) ?? 0) + 1)
    return [...groups].map(([special, num]) => ({ special, num }))
  })

  // The marks of the living members are merged, so a kind that two of them share appears once, and
  // a family with nobody left gets an empty object. Callers must expect head to be undefined.
  const householdOf = (family: Family) => {
    const members = livingIn(family)
    const kinds = Object.assign({}, ...members.map(({ person }) => marksOf(server, person.idcard))) as object
    // Whoever is left when the head has gone is not the head.
    const head = members.find(({ link }) => link.familyRelations === '01')?.person
    return { family, count: members.length, head, kinds }
  }

  city.get('citydata/dxbasefamily/getFamilyByEntityId/:id', ({ params }) =>
    familiesAt([params, ...below(server, params.id)])
      .map(householdOf)
      .map(({ family: { id, familyType, special }, count, head, kinds }) => ({
        id,
        familyType,
        special,
        memeberCount: count,
        master: head?.fullName ?? '',
        ownTel: head?.tel ?? '',
        memeberLabel: kinds,
      })),
  )

  city.post('citydata/dxbaseentitymain/getHouseUnitAndLayer', ({ body }) => {
    const building = tree.find(body().pId)
    if (!building) return null
    const here = familiesAt(below(server, building.id))
    const { units = [], layers = 0, head } = building
    // head comes last in the answer, so a field in it with the name of a count would replace that
    // count. A building without one adds nothing.
    return { units: units.length, layers, huSum: here.length, juMinSum: peopleOf(here).length, ...head }
  })

  /** The plan shows the top floor first, each floor behind its label. */
  city.post('citydata/dxbaseentitymain/getHouseListData', ({ body }) => {
    const building = tree.find(body().pId)
    if (!building) return null
    const { units = [], layers = 0 } = building
    // Rows are counted from the top: with six layers, floor 6 lies at y 0 and floor 1 at y 5.
    const rowOf = (floor: number) => layers - floor
    // Labels take up column 0, so a house has to stand in a column from 1 on to be seen beside
    // them.
    const labels = Array.from({ length: layers }, (_, index): LayoutCell => {
      const floor = index + 1
      return { text: `${floor}层`, type: 'label', x: 0, y: rowOf(floor) }
    })
    // Whatever lies below a building needs a column and a floor. Without them the JSON text would
    // lack x and have null for y.
    const houses = below(server, building.id).map(({ ywMc, column, floor }): LayoutCell => {
      return { text: ywMc, type: 'house', x: column!, y: rowOf(floor!) }
    })
    return { houses: units, layout: JSON.stringify([...labels, ...houses]) }
  })

  city.post('citydata/dxbaseentitymain/getFamilyDataList', ({ body }) => {
    const { pId, codes = '' } = body<{ pId: number; codes: string }>()
    const houses = tree.rows.filter((row) => String(row.pid) === String(pId))
    // The answer follows the order of the codes asked for. A code that matches no direct child of
    // pId is left out instead of giving an empty entry, so the result can be shorter than the
    // list.
    return codes
      .split(',')
      .flatMap((code) => houses.find(({ ywMc }) => ywMc === code) ?? [])
      .map((house) => ({
        houseBianhao: house.ywMc,
        lists: familiesAt([house])
          .map(householdOf)
          .map(({ family: { id, familyType, special }, count, head, kinds }) => ({
            familyId: id,
            familyType,
            special,
            chengyuan: count,
            huzhu: head?.fullName ?? '',
            tel: head?.tel ?? '',
            icons: kinds,
          })),
      }))
  })
}
