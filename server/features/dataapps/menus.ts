/*
 * Builds a tree of menu entries from a flat table in which each entry points to its parent by id.
 * Entries come from the fixed list and from the kinds of risk, and administrators keep them in the
 * table afterwards. Two open routes read them, the whole tree or one entry, and both leave out
 * staff entries for whoever lacks the city role.
 */
import type { Icon } from '../../../scripts/pictures/glyphs'
import type { DataAppMenuNode } from '../../../src/api/core/dataappmenu'
import { toQuery } from '../../../src/utils/query'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { administered } from '../../core/table'
import { kinds } from './ledger'
import { pointsOf } from './setup'

type Entry = Partial<DataAppMenuNode> & { id: number; name: string; icon?: `icon-${Icon}`; staff?: boolean }

const app = (code: string) => `views/core/data/info/index?code=${code}` as const
const shelters = pointsOf('yjgl_bncs', { tapName: '避难场所', kind: '类别', people: '可容纳', tel: '电话' })

/**
 * Ids are written by hand because others refer to them: the path of 13 carries 14, and parentId
 * ties each entry to its place. The kinds of risk are numbered on from 2331, so ten of them take
 * 2331 to 2340 and no other entry may use those.
 */
const rows: Entry[] = [
  { id: 1, name: '安全应急' },
  { id: 11, parentId: 1, name: '避难场所', icon: 'icon-safety', iconColor: '#1f9d60', path: shelters },
  {
    id: 12,
    parentId: 1,
    name: '便民地图',
    icon: 'icon-location',
    iconColor: '#2f6fe4',
    path: `views/core/dataMap/index?${toQuery({ tapName: '便民' })}`,
  },
  {
    id: 13,
    parentId: 1,
    name: '巡察信箱',
    icon: 'icon-mail',
    iconColor: '#ce4b00',
    path: `views/core/dataMenu/prepage?${toQuery({ id: 14, buttonName: '去反映' })}`,
  },
  {
    id: 14,
    parentId: 13,
    name: '巡察信箱',
    icon: 'icon-mail',
    iconColor: '#ce4b00',
    path: 'views/core/data/info/form?code=qvtr_xcxx',
    jianjie: `<p>您发现社区公示不及时、办事推诿、乱收费等情况，可以在这里反映。</p>
      <p><img src="/admin/sys-file/sample/morning.webp" width="1050" height="450"></p>
      <ul><li>内容只有上级巡察人员能看到；</li>
      <li>能反映什么，见<a href="/admin/sys-file/velmora/sample-scope.txt">受理范围</a>；</li><li>请写明时间、地点和经过，有照片请一并上传；</li><li>需要回复的请留下电话。</li></ul>`,
  },
  { id: 2, name: '消防安全', staff: true },
  { id: 21, parentId: 2, name: '消防设施', icon: 'icon-fire', iconColor: '#e0483a', path: app('xfss_sb') },
  { id: 22, parentId: 2, name: '场所巡检', icon: 'icon-scan', iconColor: '#7a55dc', path: app('cvra_csxj') },
  { id: 23, parentId: 2, name: '资料维护', icon: 'icon-document', iconColor: '#12958a' },
  { id: 231, parentId: 23, name: '便民信息维护', icon: 'icon-location', iconColor: '#2f6fe4', path: app('sqsp_bmxx') },
  { id: 232, parentId: 23, name: '避难场所维护', icon: 'icon-safety', iconColor: '#1f9d60', path: app('yjgl_bncs') },
  { id: 233, parentId: 23, name: '风险点登记', icon: 'icon-safety', iconColor: '#ce4b00' },
  ...kinds.map(([code, name], index): Entry => ({
    id: 2331 + index,
    parentId: 233,
    name,
    icon: 'icon-safety',
    iconColor: '#ce4b00',
    path: app(code),
  })),
]

/** Menus that lead to data apps and other pages, each entry below another or at the top. */
export function menus(server: Server) {
  const text = new TextEncoder().encode('受理范围：社区事务公开、惠民资金发放、工作作风。\n个人纠纷请联系人民调解。\n')
  // Added before the table, since the rows below carry the resulting file. The last argument is
  // the name under which the link in the text of entry 14 expects it.
  const scope = server.files.add('受理范围说明.txt', text, 'sample-scope.txt')
  const query = toQuery({ titleName: '专题应用', categoryId: 15, categoryName: '城市要闻' })
  server.menu('便民查询', [['专题应用', 'all', 'purple', `views/core/dataMenu/cardmenu?${query}`]])
  // Only entries with a jianjie get the attachment, stored as a JSON list in text.
  const table = server.table<Entry>('core/dataappmenu', {
    see: 'admin',
    ...administered,
    rows: rows.map((entry) => (entry.jianjie ? { ...entry, fujian: JSON.stringify([scope]) } : entry)),
  })

  const shows = ({ staff }: Entry, user?: Account) => !staff || server.can(user, 'DXROLE_CITY')
  // The top is whatever has no parentId at all, as undefined is compared strictly. An entry that
  // is not shown takes everything below it out of the tree, because the recursion never reaches
  // its children, and an entry whose parent does not exist appears nowhere.
  const below = (parentId: number | undefined, user?: Account): object[] =>
    table.rows
      .filter((entry) => entry.parentId === parentId && shows(entry, user))
      .map((entry) => {
        const children = below(entry.id, user)
        // With no children the length 0 is spread, which adds nothing, so a leaf has no children
        // field rather than an empty list.
        return { ...entry, ...(children.length && { children }) }
      })
  server.open.get('core/dataappmenu/tree', ({ user }) => below(undefined, user))
  server.open.get('core/dataappmenu/:id', ({ params, user }) => {
    const entry = table.find(params.id)
    // A hidden entry and one that does not exist get the same refusal, so the answer does not tell
    // them apart.
    if (!entry || !shows(entry, user)) throw refuse('该菜单不存在或已停用')
    return entry
  })
}
