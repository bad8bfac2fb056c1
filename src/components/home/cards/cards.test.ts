/*
 * Mounts the home component with one or two configured cards and checks the text drawn, the news
 * queries sent and the page opened. Spies on `menuApi` and `newsArticleApi` supply the answers for
 * the menu and news cards. Each test begins with a new store, cleared mocks and the same
 * `hasConfig`, but localStorage carries over, so a test has to set or remove the keys that matter
 * to it.
 */
import { flushPromises, mount } from '@vue/test-utils'
import { createPinia, setActivePinia } from 'pinia'
import { beforeEach, describe, expect, test, vi } from 'vitest'
import { menuApi, type TopMenuItem } from '@/api/admin/menu'
import { type NewsArticle, newsArticleApi } from '@/api/core/newsarticle'
import { hasConfig, type Switches } from '@/core/hasConfig'
import { navigateTo } from '@/platform/pages'
import { useUserStore } from '@/store/user'
import type { CardKind } from '../cards'
import homeComponent from '../homeComponent.vue'

// Only `navigateTo` is replaced, so a test can read the address it was given; the rest of the
// module stays real.
vi.mock('@/platform/pages', async (original) => ({ ...(await original<object>()), navigateTo: vi.fn() }))

beforeEach(() => {
  setActivePinia(createPinia())
  // The news cases read `calls[0]`, which would otherwise be a call left by an earlier case.
  // Clearing drops the calls.
  vi.clearAllMocks()
  hasConfig.value = {
    platform: 'halvet',
    platformSub: 'qesk',
    newsTypeList: [{ id: '', name: '全部新闻' }],
    newsTypeModel: '新闻联播',
  } as Switches
})

/** One card as the home page shows it. */
async function open(componentCode: CardKind, componentConfig: Record<string, unknown>) {
  const home = mount(homeComponent, { props: { welcomeConfig: [{ componentCode, componentConfig }] } })
  // Cards await their data, so nothing can be read from them before the pending promises have
  // settled.
  await flushPromises()
  return home
}

test('a card that cannot be drawn takes no other with it', async () => {
  const told = vi.spyOn(console, 'error').mockReturnValue()
  // This entry lacks the `content` that `FloatingMenuEntry` requires; the title of the second card
  // must still be drawn.
  const welcomeConfig = [
    { componentCode: 'moFab', componentConfig: { list: [{ pagePath: 'pages/msg/index' }] } },
    { componentCode: 'cardBtn', componentConfig: { cardTitle: '一键办理' } },
  ]
  const home = mount(homeComponent, { props: { welcomeConfig } })
  await flushPromises()
  expect(home.text()).toBe('一键办理')
  told.mockRestore()
})

describe('the apps on the home page', () => {
  const app = (id: number, rest: Partial<TopMenuItem> = {}) => ({ id, label: `app${id}`, ...rest })
  const groups = [
    { id: 1, label: '一', children: [app(31), app(5)] },
    { id: 2, label: '二' },
    {
      id: 3,
      label: '三',
      children: [
        app(7, { platform: 'pelvanor,halvet', platformSub: 'qesk' }),
        app(8, { platformSub: 'norvik' }),
        app(9, { platform: 'halvet ' }),
      ],
    },
  ]

  // `chosen` is the user's own selection, ids joined by commas, stored under a key that ends in
  // the card's `menuType`; `menuIds` is the configured fallback.
  async function shown(chosen: string, menuIds: (number | string)[] = []) {
    localStorage.setItem('AccessToken', 'x')
    localStorage.setItem('myMenu_people', chosen)
    vi.spyOn(menuApi, 'getUserTopMenu').mockResolvedValue({ code: 0, data: groups })
    const card = await open('menu', { menuType: 'people', menuIds })
    return card.findAll('button').map((button) => button.text())
  }

  // '5,31' gives app31 first because the menu lists it first. Of 7, 8 and 9 only 7 fits: 8 names
  // another `platformSub`, and the trailing space in 'halvet ' keeps 9 from matching. The
  // configured '31' is a string and doesn't match the numeric id 31.
  test.each([
    ['in menu order', '5,31', [], ['app31', 'app5', '更多应用']],
    ['of this deployment', '7,8,9', [], ['app7', '更多应用']],
    ['as configured without a choice', '', [5, '31'], ['app5', '更多应用']],
    ['as configured when the choice is gone from the menu', '99', [5], ['app5', '更多应用']],
    ['none without choice and configuration', '', [], []],
  ])('%s', async (_, chosen, menuIds, apps) => {
    expect(await shown(chosen, menuIds)).toEqual(apps)
  })

  test('as configured when somebody else has chosen on this phone', async () => {
    // The key beside the choice tells whose it is; with a different user the stored '31' is passed
    // over for the configured 5.
    localStorage.setItem('myMenu_people__user', '7')
    expect(await shown('31', [5])).toEqual(['app5', '更多应用'])
    // Left in place, it would mark the choices of later tests as somebody else's.
    localStorage.removeItem('myMenu_people__user')
  })
})

test('a work button shows to those who hold one of its roles', async () => {
  const user = useUserStore()
  const titles = async (...authorities: string[]) => {
    user.SET_USER(JSON.stringify({ id: 1, authorities: authorities.map((authority) => ({ authority })) }))
    const showMenu = [
      { title: 'work', roleSign: 'ROLE_ADMIN,ROLE_WORK' },
      { title: 'nobody', roleSign: '' },
      { title: 'all' },
    ]
    return (await open('cardMinMenu', { cardTitle: '工作台', showMenu })).text()
  }
  // `roleSign` leaves out the "DX" that the authority carries. A button with an empty or absent
  // `roleSign` isn't shown, and when no button is left the title goes too.
  expect(await titles('DXROLE_WORK')).toBe('工作台work')
  expect(await titles('ROLE_WORK')).toBe('')
})

describe('news', () => {
  const asked = vi.spyOn(newsArticleApi, 'fetchList')
  const answer = (records: Partial<NewsArticle>[]) =>
    asked.mockResolvedValue({
      code: 0,
      data: { records: records as NewsArticle[], total: 1, size: 1, current: 1, pages: 1 },
    })

  // The link is encoded as a whole, so its own `?`, `&` and `#` stay inside `url`, and its `%26`
  // becomes `%2526`. For the `javascript:` link no page is opened, so there is no first call to
  // read.
  test.each([
    [{ id: 3, articleContentType: 1 }, '/views/core/news/newsRelease/newsRelease-view?id=3'],
    [
      { articleContentType: 2, articleLinkAddress: 'https://a.example/?b=1&c=%26#d' },
      '/views/core/news/newsRelease/newsNavigate?url=https%3A%2F%2Fa.example%2F%3Fb%3D1%26c%3D%2526%23d',
    ],
    [{ articleContentType: 2, articleLinkAddress: 'javascript:alert(1)' }, undefined],
  ])('opens %j at %s', async (article, page) => {
    answer([{ articleTitle: '标题', ...article }])
    const card = await open('newsCard', {})
    await card.find('article').trigger('click')
    expect(vi.mocked(navigateTo).mock.calls[0]?.[0]).toBe(page)
  })

  test('has a ticker only when channels are set for it', async () => {
    answer([])
    const queries = async (componentConfig: Record<string, unknown>) => {
      // `queries` runs twice in this test; without this the second result would begin with the
      // calls of the first.
      asked.mockClear()
      await open('newsSwiper', componentConfig)
      return asked.mock.calls.map(([{ isCarousel, typeModel, newsTypeStr }]) => [isCarousel, typeModel, newsTypeStr])
    }
    expect(await queries({})).toEqual([[1, undefined, '']])
    const newsTypeList = [14, '', 15].map((id) => ({ id, name: '' }))
    // The empty id is left out of the joined channels, 14 and 15; the second query is the
    // ticker's, with `newsType`.
    expect(await queries({ newsTypeList, newsTypeModel: 'm', newsType: [3, 4] })).toEqual([
      [1, 'm', '14,15'],
      [undefined, 'm', '3,4'],
    ])
  })
})
