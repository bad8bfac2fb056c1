/*
 * Sets up two data apps, one for everyday places and one for emergency shelters, and fills both
 * with sample records derived from the city plan. Positions are worked out in the plan's columns
 * and rows, turned into points by `pointAt` and kept as the JSON text of `textOf`, which the
 * safety app uses, too. Each `dataApp` call has to come before `addRecords` with the same code,
 * because the latter looks up the stored form of the app.
 */
import { communities, pick, pointAt, type Point, river, towns } from '../../city/plan'
import type { Server } from '../../core/server'
import { houseAt } from '../map/find'
import { placeKinds } from '../place'
import { addRecords, choices, dataApp, field, must } from './setup'

const kinds = {
  吃: ['面馆', '小吃店', '家常菜馆'],
  住: ['宾馆', '民宿'],
  行: ['停车场', '充电站', '公交站'],
  玩: ['文化活动室', '健身广场'],
  游: ['口袋公园'],
  生活: ['药房', '快递驿站', '卫生服务站'],
  购: ['便利店', '菜市场'],
  其他: ['公共厕所'],
}
/**
 * Kinds without an entry get no photo: `dwtp` is then undefined and drops out of the stored JSON.
 */
const photos: Record<string, string> = {
  口袋公园: 'river',
  卫生服务站: 'health',
  健身广场: 'morning',
  公交站: 'traffic',
}

/** What a field for a place holds. */
export const textOf = (point: Point) => JSON.stringify({ lng: point.lon, lat: point.lat, address: houseAt(point) })

/** About half of all kinds in each community. */
const convenient = () =>
  communities.flatMap((area, index) =>
    Object.entries(kinds).flatMap(([above, names], row) =>
      names.flatMap((name, place): [string, object][] => {
        if (pick(2, index, row, place)) return []
        // Keeps a spot off the edges of its community: a pick of 40 gives 0.1 + 0.4 = 0.5, the
        // middle. The seed separates the pick for the column from that for the row.
        const within = (from: number, to: number, seed: number) =>
          from + (to - from) * (0.1 + pick(80, index, row, place, seed) / 100)
        // A row less than 0.2 from the river is moved to 0.4 beyond it, on the side where the
        // southern edge of the community lies.
        const spot = { column: within(area.west, area.east, 1), row: within(area.south, area.north, 2) }
        // On its own bank.
        if (spot.row > river.from - 0.2 && spot.row < river.to + 0.2)
          spot.row = area.south < river.from ? river.from - 0.4 : river.to + 0.4
        const photo = photos[name] && [{ label: `${name}.jpg`, value: `/admin/sys-file/sample/${photos[name]}.jpg` }]
        // Community 2, row 1, place 0 gives 210 and so 0475-8200210. Numbers stay distinct while
        // there are at most ten groups with ten names each.
        const dh = `0475-82${String(index * 100 + row * 10 + place).padStart(5, '0')}`
        const bmbt = area.name.replace('社区', '') + name
        // The first element is the department's name, from which `addRecords` finds its id. `bmlx`
        // is a path through both levels of the cascader.
        return [[area.name, { bmbt, bmlx: [above, name], dh, dz: textOf(pointAt(spot)), dwtp: photo }]]
      }),
    ),
  )

const rural = (): [string, object][] =>
  towns.flatMap((town) =>
    town.villages.map((village): [string, object] => {
      const fields = { bmbt: `${village.name}便民超市`, bmlx: ['购', '便利店'], dz: textOf(pointAt(village)) }
      return [village.name, fields]
    }),
  )

/** What residents look for near them: shops and services, and where to go in an emergency. */
export function points(server: Server) {
  // The places that are inspected stand in the same list.
  const all = { ...kinds, 其他: [...kinds.其他, ...placeKinds] }
  // Built from `all`, not from `kinds`: the inspected places can be chosen in the form, but
  // `convenient` makes no samples of them.
  const bmlx = Object.entries(all).map(([label, names]) => ({
    label,
    value: label,
    children: names.map((name) => ({ label: name, value: name })),
  }))
  dataApp(server, {
    code: 'sqsp_bmxx',
    name: '便民信息',
    isDept: true,
    columns: [
      field('bmbt', '名称', must),
      field('bmlx', '类型', must, { type: 'cascader', dicData: bmlx }),
      field('dh', '电话'),
      field('dz', '位置', must, { type: 'addressMapForm' }),
      field('dwtp', '照片', { type: 'upload', limit: 3 }),
    ],
    list: ['bmbt', '$bmlx', 'dh', { code: 'dz', format: 'json', keyword: 'address' }],
    search: { bmbt: '关键字模糊查询' },
    shows: { dept: 1 },
    open: ['bmbt', 'bmlx', 'dh', 'dz', 'dwtp'],
  })
  addRecords(server, 'sqsp_bmxx', [...convenient(), ...rural()])
  // Here `dz` is plain words and not the JSON of `textOf`, so whoever reads the field can't count
  // on parsing it.
  const unplaced = { bmbt: '流动图书车', bmlx: ['玩', '文化活动室'], dh: '0475-8230088', dz: '每周三停靠各社区广场' }
  addRecords(server, 'sqsp_bmxx', [['湖滨区', unplaced]])

  dataApp(server, {
    code: 'yjgl_bncs',
    name: '应急避难场所',
    isDept: true,
    columns: [
      field('name', '名称', must),
      field('dz', '位置', must, { type: 'addressMapForm' }),
      field('kind', '类别', choices('室内', '室外')),
      field('people', '可容纳人数', { type: 'number' }),
      field('tel', '联系电话'),
    ],
    list: ['name', 'kind', 'people', 'tel'],
    search: { name: '关键字模糊查询' },
    shows: { dept: 1 },
    open: ['name', 'dz', 'kind', 'people', 'tel'],
  })
  // Keeps the communities at odd positions: 1, 3, 5 and so on.
  const shelters = communities.filter((_, index) => index % 2)
  addRecords(
    server,
    'yjgl_bncs',
    shelters.map(({ name, west, east, south, north }, index) => {
      // This index counts the shelters, not the communities: 0 and 3 are indoors, 1 and 2
      // outdoors. Capacities rise from 300 by 150 each.
      const kind = index % 3 ? '室外' : '室内'
      const place = `${name.replace('社区', '')}${index % 3 ? '广场' : '学校体育馆'}`
      const spot = { column: west + (east - west) * 0.4, row: south + (north - south) * 0.7 }
      const fields = { name: place, dz: textOf(pointAt(spot)), kind, people: 300 + index * 150, tel: '0475-8230110' }
      return [name, fields]
    }),
  )
}
