import type { AddressEntity } from '../../../src/api/citydata/dxbaseentitymain'
import { deptOf } from '../../city/departments'
import type { Server } from '../../core/server'

/** An item of the address tree with what the app is told in other ways. */
export interface Entity extends AddressEntity {
  gridId: number
  /** Of a building: how many houses each unit has on a floor, how many floors there are, and who heads it. */
  units?: number[]
  layers?: number
  head?: { name: string; tel: string }
  /** Of a house in a building: its column across all units, and its floor; both from 1. */
  column?: number
  floor?: number
}

type Building = [name: string, units: number[], layers: number, head?: string]
type Compound = [name: string, community: string, manager: string, buildings: Building[], detached?: string[]]

const compounds: Compound[] = [
  [
    '柳荫花园',
    '杨柳社区',
    '唐海燕',
    [
      ['1号楼', [2, 2], 6, '霍明远'],
      ['2号楼', [2, 3], 6, '邱桂芳'],
      ['3号楼', [2, 2, 2], 5],
    ],
    ['临街1号院', '临街2号院'],
  ],
  ['柳树巷平房区', '杨柳社区', '', [], ['柳树巷1号', '柳树巷2号', '柳树巷3号', '柳树巷5号']],
  [
    '荷塘新村',
    '荷塘社区',
    '殷秀兰',
    [
      ['1号楼', [2, 2], 5, '褚卫民'],
      ['2号楼', [3], 4],
    ],
    [],
  ],
  ['春晖家园', '春晖社区', '', [['A座', [4], 8, '麦晓东']]],
  ['晨光里', '晨光社区', '', [['1号楼', [2, 2], 4]]],
  [
    '望湖苑',
    '望湖社区',
    '卓立军',
    [
      ['1号楼', [2, 2], 5],
      ['2号楼', [2, 2, 3, 3, 2, 2], 33, '柏青云'],
    ],
  ],
  ['渔港平房区', '渔港社区', '', [], ['渔港路2号', '渔港路4号']],
  ['梅岭小区', '梅岭社区', '', [['1号楼', [2], 6]]],
  ['石桥村民居', '石桥村', '', [], ['一组3号', '一组8号', '二组5号']],
]

const typeNames = {
  entity_village: '小区',
  entity_bungalow: '平房区',
  entity_building: '楼宇',
  entity_single: '独栋房屋',
  entity_house: '房屋',
}

function grow(): Entity[] {
  const tree: Entity[] = []
  const phone = () => `139000007${String(tree.length % 100).padStart(2, '0')}`

  function add(above: Entity | undefined, typeCode: Entity['typeCode'], ywMc: string, more: Partial<Entity>): Entity {
    const id = tree.length + 1
    const { gridId, deptName, ywMcPath } = above ?? {}
    const entity = {
      id,
      pid: above?.id ?? 0,
      ywBh: `DZ${String(id).padStart(6, '0')}`,
      ywMc,
      ywMcPath: ywMcPath ? `${ywMcPath}->${ywMc}` : ywMc,
      typeCode,
      typeMc: typeNames[typeCode],
      contactName: '',
      contactTel: '',
      gridId: gridId!,
      deptName: deptName!,
      ...more,
    }
    const isLast = typeCode === 'entity_house' || typeCode === 'entity_single'
    tree.push({ ...entity, isMj: isLast ? '是' : '否', fieldJson: isLast ? JSON.stringify({ code: ywMc }) : null })
    return tree.at(-1)!
  }

  for (const [name, deptName, contactName, buildings, detached = []] of compounds) {
    const compound = add(undefined, buildings.length ? 'entity_village' : 'entity_bungalow', name, {
      gridId: Number(`7${deptOf(deptName)}`),
      deptName,
      contactName,
      contactTel: contactName && phone(),
    })
    for (const [title, units, layers, headName] of buildings) {
      const head = headName ? { name: headName, tel: phone() } : undefined
      const building = add(compound, 'entity_building', title, { units, layers, head })
      const columns = units.flatMap((houses, unit) =>
        Array.from({ length: houses }, (_, place) => [unit, place] as const),
      )
      for (let floor = 1; floor <= layers; floor++)
        for (const [index, [unit, place]] of columns.entries())
          add(building, 'entity_house', `${unit + 1}-${floor}0${place + 1}`, { column: index + 1, floor })
    }
    for (const title of detached) add(compound, 'entity_single', title, {})
  }
  return tree
}

export const sampleAddresses = grow()

export const addresses = (server: Server) => server.table<Entity>('citydata/dxbaseentitymain')

/** All that lies below an item, however deep. */
export function below(server: Server, id: unknown): Entity[] {
  const children = addresses(server).having('pid', id).toReversed()
  return children.flatMap((child) => (child.isMj === '是' ? [child] : [child, ...below(server, child.id)]))
}

/** Whether an item is that one or lies below it. */
export function liesIn(server: Server, id: unknown, top: unknown): boolean {
  const item = addresses(server).find(id)
  return !!item && (String(item.id) === String(top) || liesIn(server, item.pid, top))
}

/** An address as people write it, without what stands between its parts. */
export const written = (address: string) => address.replaceAll(/->|\s/g, '')

/** Compounds, their buildings and houses: a house is named within its building, and its path is its address. */
export default (server: Server) =>
  server.table<Entity>('citydata/dxbaseentitymain', {
    see: 'city',
    like: ['ywMc', 'typeMc'],
    filters: {
      ywMcPath: (row, text) => written(row.ywMcPath).includes(written(text)),
      // An address is looked for on all levels below.
      pid: (row, pid, _, { downPath, ywMcPath }) =>
        downPath === '是' && ywMcPath
          ? pid === '0' || (String(row.id) !== pid && liesIn(server, row.id, pid))
          : String(row.pid) === pid,
    },
    rows: sampleAddresses,
  })
