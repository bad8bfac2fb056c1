import type { Server } from '../../core/server'

/** The figures come with the events and the people. */
export default ({ menu }: Server) =>
  menu('数据看板', [['分析决策', 'chart', 'purple', 'views/common/fxjcReport/index', 'signedIn']], { staff: true })
