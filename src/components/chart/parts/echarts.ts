import { BarChart, LineChart, PieChart, type BarSeriesOption } from 'echarts/charts'
import type { LineSeriesOption, PieSeriesOption } from 'echarts/charts'
import { AriaComponent, GridComponent, TooltipComponent } from 'echarts/components'
import type { GridComponentOption, TooltipComponentOption } from 'echarts/components'
import { type ComposeOption, init, use } from 'echarts/core'
import { CanvasRenderer } from 'echarts/renderers'
import { colours } from '../colours'

use([BarChart, LineChart, PieChart, GridComponent, TooltipComponent, AriaComponent, CanvasRenderer])

export type ChartOption = ComposeOption<
  BarSeriesOption | LineSeriesOption | PieSeriesOption | GridComponentOption | TooltipComponentOption
>

/** What every chart shares: the type of the page around it and a spoken text of all its values. */
function look(element: HTMLElement) {
  const { fontFamily, fontSize, color } = getComputedStyle(element)
  const text = { fontFamily, fontSize: parseFloat(fontSize), color }
  const axis = { axisLabel: text, axisLine: { show: false }, axisTick: { show: false } }
  return {
    animation: !matchMedia('(prefers-reduced-motion: reduce)').matches,
    animationDuration: 400,
    color: colours,
    textStyle: text,
    tooltip: { textStyle: text, confine: true },
    categoryAxis: axis,
    valueAxis: { ...axis, splitLine: { lineStyle: { color: '#e8eaee' } } },
    bar: { label: text },
    pie: { label: text },
    aria: {
      enabled: true,
      label: {
        series: { single: { withName: '', withoutName: '' } },
        data: { maxCount: 200, allData: '', withName: '{name} {value}' },
      },
    },
  }
}

export function openChart(element: HTMLElement) {
  const chart = init(element, look(element))
  return {
    on: chart.on.bind(chart),
    dispose: () => chart.dispose(),
    draw(option: ChartOption, title: string) {
      // Of an item on an axis its place there is no value to be told.
      const data = { excludeDimensionId: option.xAxis ? [0] : [] }
      const aria = { label: { general: { withoutTitle: `${title}：` }, data } }
      chart.setOption({ aria, ...option }, { notMerge: true })
    },
    /** After the page was shown again its type may be another size. */
    fit() {
      chart.setTheme(look(element))
      chart.resize()
    },
  }
}
