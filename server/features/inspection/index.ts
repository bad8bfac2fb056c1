/*
 * Sets up inspections of places as a data app and a workflow that work on the same records. The
 * data app describes the form, the list and the search; the workflow decides who may begin and
 * whether a second step follows. Sample records are entered last, since they go through the
 * workflow defined before them.
 */
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { recordsIn } from '../dataapps/fromWorkflow'
import { choices, dataApp, field, must } from '../dataapps/setup'
import { near } from '../events/workflows'
import { places } from '../place'
import { workflow } from '../workflow/definition'
import { sample } from '../workflow/sample'

/**
 * Ties the menu entry, the data app, the workflow and the samples together, so all of them have to
 * use the same value.
 */
const code = 'cvra_csxj'

/** Inspections of places, begun by scanning a place's code. */
export default (server: Server) => {
  const list = `views/core/data/info/index?code=${code}` as const
  server.menu('日常工作', [['场所巡检', 'scan', 'purple', list, 'signedIn']], { city: true })
  dataApp(server, {
    code,
    name: '场所巡检',
    workflow: code,
    columns: [
      field('placeName', '场所名称', { readonly: true }),
      field('bmlx', '场所类型', { readonly: true }),
      field('placeAddress', '地址', { readonly: true }),
      field('placeFzrName', '负责人', { readonly: true }),
      field('placeFzrTel', '负责人电话', { readonly: true }),
      field('result', '检查结果', must, { ...choices('合格', '需整改'), type: 'radio' }),
      field('problem', '发现的问题', { type: 'textarea', displayField: 'result', displayValue: '需整改' }),
    ],
    list: ['placeName', 'bmlx', 'result', 'problem'],
    search: { placeName: '关键字模糊查询' },
    shows: { examine: 1, createUser: 1, createTime: 1 },
    open: ['placeName', 'bmlx', 'lng', 'placeFzrName', 'placeFzrTel'],
  })
  // An inspection moves on to `mend` only when the result is exactly 需整改; with 合格 no way on
  // matches. The form offers the same text as a choice and shows `problem` for it, so a new
  // wording has to be changed in all these places.
  workflow<{ placeName: string; sqBmId: number; result: string }>(server, {
    code,
    name: '场所巡检',
    ...recordsIn(server, code),
    may: ({ placeName }) => {
      if (!placeName) throw refuse('请先扫描场所码')
    },
    title: ({ placeName = '' }) => `${placeName}巡检`,
    steps: {
      inspect: { name: '现场检查', start: true, next: [{ to: 'mend', when: ({ result }) => result === '需整改' }] },
      mend: {
        name: '督促整改',
        // Those of the place first: the first one is proposed.
        who: ({ form }) => [
          ...new Set([...near(server, 'ROLE_GRID', form.sqBmId), ...server.accounts.having('ROLE_GRID')]),
        ],
        formMode: '查看',
      },
    },
  })
  // `found` is spread last and so wins over what the place brings along.
  const inspected = (place: (typeof places)[0], found: object, hand: string, daysAgo: number) => {
    // The place's own id is left out, so that it is not passed on as a field of the record.
    const { id, ...known } = place
    sample(server, code, 'worker', { ...known, deptId: known.sqBmId, ...found }, [hand], daysAgo)
  }
  const passed = places.filter((_, index) => index % 6 === 1)
  // The dates run forward: with three places they lie 4, 3 and 2 days back, which leaves yesterday
  // to the failed one below.
  passed.forEach((place, index) => inspected(place, { result: '合格' }, 'worker', passed.length + 1 - index))
  // Index 0 leaves no remainder of 1 when divided by 6, so this place is not among those that
  // passed.
  inspected(places[0]!, { result: '需整改', problem: '灭火器已过期' }, 'staff21', 1)
}
