import type { NewsArticle } from '../../../src/api/core/newsarticle'
import type { CollectContent, CollectRecord } from '../../../src/api/core/servicecollect'
import type { ItemKey } from '../../../src/api/core/servicecomment'
import type { ServiceFavorite } from '../../../src/api/core/servicefavorites'
import type { Account } from '../../core/accounts'
import type { Server } from '../../core/server'
import { now } from '../../core/time'
import { keyOf } from './itemKey'

type Own<Row> = Row & { createUserId: number }
const owned = { see: 'owner', change: 'owner' } as const

/** What users put aside to find it again: people by themselves, articles as favourites. */
export function collecting(server: Server) {
  server.menu('便民查询', [['我的收藏', 'collection', 'gold', 'views/core/mycollect/index', 'signedIn']])
  const collected = server.table<Own<CollectRecord>>('core/servicecollect', owned)
  const favourites = server.table<Own<ServiceFavorite>>('core/servicefavorites', { ...owned, add: 'nobody' })

  const find = (item: Partial<ItemKey>, { userId }: Account) =>
    favourites.rows.find((row) => row.createUserId === userId && keyOf(row) === keyOf(item))

  /** An article is found again among what else was collected. */
  function cardOf({ infoId, title }: ServiceFavorite): CollectContent {
    const { articleTitle, thumbnail } = server.table<NewsArticle>('core/newsarticle').find(infoId) ?? {}
    return {
      content: [articleTitle ?? title],
      appUrl: `views/core/news/newsRelease/newsRelease-view?id=${encodeURIComponent(infoId)}`,
      image: thumbnail ?? '',
    }
  }

  server.get('core/servicefavorites/info/:id', ({ params, user }) => favourites.seen(params.id, user))
  server.get('core/servicefavorites/gettabmenu', ({ user }) => [
    ...new Set(favourites.rows.filter((row) => row.createUserId === user.userId).map((row) => row.infoSourceMain)),
  ])
  server.post('core/servicefavorites/getfavoritesStatue', ({ body, user }) => (find(body(), user) ? 1 : 0))
  server.post('core/servicefavorites/savefavorites', ({ body, user }) => {
    const { infoId = '', infoSourceMain = '', infoSourceDeputy = '', title = '' } = body<ServiceFavorite>()
    const item = { infoId, infoSourceMain, infoSourceDeputy }
    const createUserId = user.userId
    const before = find(item, user)
    const type = '新闻'
    if (before) {
      favourites.remove(before.id)
      const card = collected.rows.find(
        (row) => row.createUserId === createUserId && row.type === type && String(row.dataId) === String(infoId),
      )
      if (card) collected.remove(card.id)
      return '已取消收藏'
    }
    const favourite = favourites.add({ ...item, title, createUserId, createTime: now() })
    if (infoSourceMain === '咨询新闻')
      collected.add({ type, dataId: infoId, collectContent: JSON.stringify(cardOf(favourite)), createUserId })
    return '收藏成功'
  })
}
