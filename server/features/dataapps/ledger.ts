/*
 * Sets up one data app for each kind of risk, all with the same form, list and search, and fills
 * each with sample records for some of the areas. The table of kinds drives it all and also feeds
 * the menu entries made elsewhere, so a new kind is added in one place.
 */
import { departments } from '../../city/departments'
import { pick } from '../../city/plan'
import type { Server } from '../../core/server'
import { addRecords, choices, dataApp, field, must } from './setup'

/**
 * The last text of each entry is used only to name sample records. The order matters: the position
 * feeds pick below and numbers the menu entries.
 */
export const kinds: [code: string, name: string, what: string][] = [
  ['fxdtz_aqscwxbz', '危险化学品和烟花爆竹企业', '烟花销售点'],
  ['fxdtz_aqsczdwxy', '危险化学品企业重大危险源', '储罐区'],
  ['fxdtz_aqscfmks', '非煤矿山企业', '采石场'],
  ['fxdtz_aqsczmhy', '工贸重点监管企业', '面粉厂'],
  ['fxdtz_aqscmkxx', '煤矿企业', '煤场'],
  ['fxdtz_xf001', '信访隐患排查登记情况', '物业费纠纷'],
  ['fxdtz_yqjkyqczqkdj', '舆情处置情况登记', '停水传言'],
  ['fxdtz_jrfxffjzzdxf', '非法集资重点信访案件维稳处置登记', '投资公司'],
  ['fxdtz_jrfxgfxjrjg', '高风险金融机构风险排查处置登记', '小额贷款公司'],
  ['fxdtz_msbzsrqgy', '水热气供应情况日调度登记', '换热站'],
]

/** The ledger of risk points: an app for each kind of risk. */
export function ledger(server: Server) {
  const page = 'views/core/pomrekAccount/index'
  server.menu('日常工作', [['风险点台账', 'safety', 'orange', page, 'signedIn']], { city: true })
  const areas = departments.filter(
    ({ deptLevel, deptShowTree, name }) => (deptLevel === 4 && deptShowTree) || name === '杨柳社区',
  )
  for (const [row, [code, name, what]] of kinds.entries()) {
    dataApp(server, {
      code,
      name,
      isDept: true,
      columns: [
        field('name', '名称', must),
        field('level', '风险等级', must, choices('低', '中', '高')),
        field('measure', '管控措施', { type: 'textarea' }),
        field('leader', '包联领导'),
      ],
      list: ['name', 'level', 'measure', 'leader'],
      search: { name: '关键字模糊查询' },
      shows: { dept: 1, examine: 1, createUser: 1, createTime: 1 },
    })
    // Keeps the areas for which pick gives 0, so the kinds need not cover the same areas.
    const risky = areas.filter((_, index) => !pick(3, index, row))
    addRecords(
      server,
      code,
      risky.map((area, index) => {
        const level = ['低', '中', '高'][pick(3, row, index)]!
        // Only the first match is cut: 杨柳社区 with the first kind becomes 杨柳烟花销售点.
        const name = area.name.replace(/街道|镇|乡|社区/, '') + what
        return [area.name, { name, level, measure: '每月检查一次，专人负责', leader: '王立群' }]
      }),
    )
  }
}
