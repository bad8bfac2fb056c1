/*
 * Mounts the cells and placeholders of lists and compares the text, pictures and events they give.
 * Article cells are run through several modes with one shared record, then with broken values and
 * with a record that changes after mounting. The remaining tests cover the taps on a record cell,
 * the bars of the skeleton and the picture of an empty list.
 */
import { mount } from '@vue/test-utils'
import { describe, expect, test } from 'vitest'
import { serverUrl } from '@/config'
import Skeleton from './Skeleton.vue'
import vCell from './vCell.vue'
import vEmpty from './vEmpty.vue'
import vNewsCell from './vNewsCell.vue'

describe('an article cell', () => {
  // Holds one picture by path and one by full address, so that only the first gets `serverUrl` in
  // front, and a time whose clock part the expected texts drop.
  const article = {
    title: '供热季开始',
    time: '2027-10-15 08:30:00',
    times: 12,
    typeName: '通知',
    isTopOne: true,
    images: [{ url: '/admin/a.png' }, { url: 'http://a.example/b.png' }],
    imagesKeyName: 'url',
    image: '/admin/c.png',
  }
  const show = (props: object) => {
    const cell = mount(vNewsCell, { props: { ...article, ...props }, slots: { default: '摘要' } })
    return {
      text: cell.text().replace(/\s+/g, ' '),
      pictures: cell.findAll('img').map((picture) => picture.attributes('src')),
    }
  }
  const first = `${serverUrl}/admin/a.png`

  // Mode 1 shows the pictures of `images` followed by `image`; the other modes with pictures show
  // just the first. Mode 4 has no layout here and must stay blank rather than fail.
  test.each([
    [0, '供热季开始 摘要 2027-10-15 置顶 通知', []],
    [1, '通知 供热季开始', [first, 'http://a.example/b.png', `${serverUrl}/admin/c.png`]],
    [6, '通知 供热季开始 2027-10-15 阅读：12', [first]],
    [9, '供热季开始 摘要 2027-10-15 置顶 通知', [first]],
    [11, '通知 供热季开始 摘要', [first]],
    [13, '通知 供热季开始', [first]],
    [4, '', []],
  ])('has its layout in mode %i', (mode, text, pictures) => {
    const shown = show({ mode })
    // Spaces are taken out on both sides, since those between elements depend on the markup and
    // not on the layout.
    expect(shown.text.replaceAll(' ', '')).toBe(text.replaceAll(' ', ''))
    expect(shown.pictures).toEqual(pictures)
  })

  test('survives what records really hold', () => {
    // None of the three entries in `images` yields an address, so no broken picture may appear. A
    // time that is no date is shown as it stands, and a missing count reads as 0.
    const odd = {
      mode: 9,
      title: null,
      time: '昨天',
      typeName: null,
      images: [null, {}, ''],
      image: null,
      isTopOne: false,
    }
    expect(show(odd)).toEqual({ text: '摘要昨天', pictures: [] })
    expect(show({ ...odd, mode: 6, time: null, times: null }).text).toBe('阅读：0')
  })

  test('shows the pictures of the record it is given later', async () => {
    const cell = mount(vNewsCell, { props: { mode: 7, image: '/admin/a.png' } })
    // Changing the prop on a mounted cell fails if the pictures are worked out only once during
    // setup.
    await cell.setProps({ image: '/admin/b.png' })
    expect(cell.find('img').attributes('src')).toBe(`${serverUrl}/admin/b.png`)
  })
})

test('a record cell tells a tap on the record from one on an operation', async () => {
  const row = { id: 7 }
  const cell = mount(vCell, {
    props: { mode: 6, title: '申请', operation: ['编辑', '删除'], row },
    attachTo: document.body,
  })
  await cell.find('h3').trigger('click')
  await cell.find('button').trigger('click')
  await cell.findAll('.van-popover__action')[1]!.trigger('click')
  // `open` must hold exactly one entry: the taps on the button and on the operation would add more
  // if they reached the record. Index 1 of the operations is 删除.
  expect(cell.emitted()).toMatchObject({ open: [[row]], operation: [['删除', row]] })
})

test('the placeholder ends several lines with a shorter one and gives way to the content', async () => {
  const bars = mount(Skeleton, { props: { showAvatar: false, showContent: true, row: 3 }, slots: { default: '内容' } })
  const widths = () => bars.findAll('.skeleton-line').map((bar) => (bar.element as HTMLElement).style.width)
  // The last of several bars is cut to 60%; a single bar keeps its full width.
  expect(widths()).toEqual(['100%', '100%', '60%'])
  await bars.setProps({ row: 1 })
  expect(widths()).toEqual(['100%'])
  await bars.setProps({ loading: false })
  expect(bars.text()).toBe('内容')
})

test('an unknown state of emptiness shows neither picture nor text', () => {
  expect(
    mount(vEmpty, { props: { mode: 'zwsj' } })
      .find('img')
      .attributes('src'),
  ).toBe('/static/bootAndDefault/zwsj.png')
  // "toString" is inherited by every plain object, so a bare lookup by mode would find a function
  // and take it for a known state.
  expect(
    mount(vEmpty, { props: { mode: 'toString' } })
      .find('img, p')
      .exists(),
  ).toBe(false)
})
