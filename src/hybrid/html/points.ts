import { type PointPage, pointPage } from './core/pointPage'

/** The pages that choose or show one point, by their file's name. */
const pages: Record<string, PointPage> = {
  tdt: { panel: 'top', picks: true, reports: 'always' },
  seetdt: { panel: 'strip', reports: 'always' },
  newEventTDiTu: { panel: 'bottom', picks: true, reports: 'saved' },
  newEventTDiTuSee: { panel: 'bottom' },
  tianDituDW: { panel: 'top', zoom: 16 },
}

pointPage(pages[location.pathname.split('/').pop()!.replace('.html', '')]!)
