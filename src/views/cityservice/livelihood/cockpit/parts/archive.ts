/*
 * Describes an archive twice over, as a card in a list and as the rows of its own page, both drawn
 * from the same record fields. The callers supply what differs between kinds: the list call, the
 * page to open and some of the wording. `archiveList` reads the query of the current page as it
 * runs, so call it while that page is being set up, not when the module loads.
 */
import type { ProblemArchive } from '@/api/cityservice/livelihoodproblemmswtpttzxjzxwtda'
import { files, longText, text } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import type { RecordList } from '@/components/page/recordList'
import type { PagePath } from '@/config/pageTable'
import { navTo } from '@/core/navigation'
import { usePage } from '@/platform/pages'
import { given } from '@/utils/query'

/** The archives of one kind, of one department if the page was opened for it. */
export const archiveList = (
  call: RecordList<ProblemArchive>['call'],
  details: PagePath,
): RecordList<ProblemArchive> => ({
  call,
  parameters: given(usePage().query, 'deptId'),
  card: {
    title: 'clwt',
    lines: [
      { label: '所属部门：', value: 'dwssqyName' },
      { label: '工作专班：', value: 'gzzb' },
      { label: '相关责任处室(单位)：', value: 'xgzrcs' },
      { label: '牵头负责人：', value: 'qtfzr' },
      { label: '办理状态：', value: 'blzt' },
    ],
    // Only the id travels, so the page in `details` has to load the archive itself.
    open: ({ id }) => navTo(details, { id }),
  },
})

/** What one archive says; `problem` is what its kind calls the problem. */
export const archiveRows = (heading: string, problem: string): FormLine<ProblemArchive>[] => [
  { heading },
  text('工作专班', 'gzzb'),
  text('单位所属区域名称', 'dwssqyName'),
  text('牵头负责人', 'qtfzr'),
  text('职务', 'zw'),
  text('相关责任处室（单位）', 'xgzrcs'),
  longText('办理状态', 'blzt'),
  longText(problem, 'clwt'),
  longText('问题描述', 'wtms'),
  longText('解决措施', 'jjcs'),
  longText('解决目标', 'jjmb'),
  longText('存在哪些困难或需要哪些部门（单位）统筹联动', 'dwtcld'),
  longText('牵头负责人自评', 'qtfzrzp'),
  longText('党委（党组）意见', 'dzyj'),
  longText('解决成效', 'jjcx'),
  text('建立时间', 'createTime'),
  files('反馈附件', 'fjxx'),
]
