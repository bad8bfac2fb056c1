/*
 * Checks that a visit opens the page which the server's dictionary names, the last entry winning
 * where two share the label, and that the details of the home reach it in the form its path calls
 * for.
 */
import { flushPromises } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { expect, test, vi } from 'vitest'
import { dictApi } from '@/api/admin/dict'
import { navTo } from './navigation'
import { useHomeVisit } from './homeVisit'

vi.mock('./navigation')
vi.mock('@/platform/pages')

const family = { id: 7, special: '01,06' }
const address = '柳荫花园->2号楼 #3&4'
const encoded = encodeURIComponent(address)

// A plain path gets an object, blanks included. One with a `?` gets them as encoded text without
// blanks: `01,06` becomes `01%2C06`, and the `#` and `&` of the address cannot cut the query
// short.
test.each([
  ['views/visit', family, ['views/visit', { address, familyId: 7, special: '01,06' }]],
  ['views/visit', undefined, ['views/visit', { address, familyId: '', special: '' }]],
  ['views/visit?type=add', family, [`views/visit?type=add&address=${encoded}&familyId=7&special=01%2C06`]],
  ['views/visit?type=add', undefined, [`views/visit?type=add&address=${encoded}`]],
])('a visit is recorded on the page that the server names: %s', async (value, visited, opened) => {
  setActivePinia(createPinia())
  const data = [
    { value: 'views/old', label: '入户走访' },
    { value, label: '入户走访' },
    { value: 'x', label: '其他' },
  ]
  vi.spyOn(dictApi, 'getDictType').mockResolvedValue({ code: 0, data })
  const { page, visit } = useHomeVisit()
  await flushPromises()
  expect(page.value).toBe(value)
  await visit(address, visited)
  expect(navTo).toHaveBeenLastCalledWith(...opened)
})
