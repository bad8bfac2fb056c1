/*
 * Checks `readQuery` against addresses that `localPage` builds, then against fixed query strings
 * with escapes, stray percent signs, empty values and repeated names.
 */
import { expect, it } from 'vitest'
import { localPage } from '@/utils/mapPoint'
import { readQuery } from './query'

const search = (address: string) => address.slice(address.indexOf('?'))

// The number comes back as text, and the undefined latitude leaves no key.
it('reads what an opener wrote, whatever signs are in it', () => {
  for (const address of ['人民路260号鲜果&茶100%果汁店', 'a=b&c=%26 %u4E2D+1', '张·三 #5?'])
    expect(readQuery(search(localPage('tdt', { lng: 121.5, lat: undefined, address })))).toEqual({
      lng: '121.5',
      address,
    })
})

it.each([
  ['?address=%E6%BE%9C%E5%B7%9D%26%25', { address: '澜川&%' }],
  ['?address=100%%E6%9E%9C', { address: '100%果' }],
  ['?lng=&lat=undefined&id=1&id=2&url=a=b=c', { id: '2', url: 'a=b=c' }],
  ['', {}],
])('reads %s', (text, query) => {
  expect(readQuery(text)).toEqual(query)
})
