/*
 * Keeps texts in a table and hands one out by its code through a route on `server.open`. An
 * unknown code finds no row, and the handler returns undefined instead of refusing.
 */
import type { Information } from '../../../src/api/core/informationtop'
import type { Server } from '../../core/server'
import { administered } from '../../core/table'

interface Display extends Information {
  code: string
}

const rows: Partial<Display>[] = [
  {
    code: 'jqqd',
    title: '我的服务',
    content: `<p><img src="/admin/sys-file/sample/grid.webp" width="1050" height="450"></p>
      <h3>社区能帮您做什么</h3>
      <ul><li>证明开具、材料代办</li><li>困难帮扶、走访慰问</li><li>邻里纠纷调解</li><li>志愿服务和便民活动</li></ul>
      <p>请到社区服务站，或在首页“事件上报”中告诉我们。</p>`,
  },
]

/** Texts that menus and cards show by their code. */
export default (server: Server) => {
  // The route reads the table's rows, not the constant above, and takes the first match, so a code
  // should occur once.
  const displays = server.table<Display>('core/informationdisplay', { see: 'everyone', ...administered, rows })
  server.open.get('core/informationdisplay/getInformationByCode/:code', ({ params }) =>
    displays.rows.find(({ code }) => code === params.code),
  )
}
