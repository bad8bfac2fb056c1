import { defineAsyncComponent } from 'vue'
import { chosen } from '@/core/chosen'

const key = 'myReport_fxjc'

/** The charts that can be put on the board, each also a page of its own. */
export const reports = [
  {
    label: '人口年龄',
    code: 'chart0',
    url: 'views/citydata/report/chart-age',
    chart: defineAsyncComponent(() => import('@/views/citydata/report/chart-age.vue')),
  },
  {
    label: '人口性别',
    code: 'chart1',
    url: 'views/citydata/report/chart-sex',
    chart: defineAsyncComponent(() => import('@/views/citydata/report/chart-sex.vue')),
  },
  {
    label: '事件分类',
    code: 'chart2',
    url: 'views/cityservice/report/chart-eventType',
    chart: defineAsyncComponent(() => import('@/views/cityservice/report/chart-eventType.vue')),
  },
  {
    label: '事件趋势',
    code: 'chart3',
    url: 'views/cityservice/report/chart-eventQushi',
    chart: defineAsyncComponent(() => import('@/views/cityservice/report/chart-eventQushi.vue')),
  },
] as const

/** The codes that the user has chosen, in this order; none: never chosen, or all taken away. */
export const readChosen = () => chosen.get(key)
export const keepChosen = (codes: readonly string[]) => chosen.set(key, codes)
