/*
 * Keeps two tables in step: cards, which the collection page shows, and favourites, which record
 * an article by its item key. Saving a favourite is a toggle that adds or removes the row and, for
 * the kinds listed in articles, its card as well. Cards for people are added directly to the first
 * table. A card holds a copy of its content as JSON text, so when a user gives up a telephone
 * number, the cards that show it are rewritten here.
 */
import type { KnowledgeEntry } from '../../../src/api/core/knowledgebase'
import type { NewsArticle } from '../../../src/api/core/newsarticle'
import type { CollectContent, CollectRecord } from '../../../src/api/core/servicecollect'
import type { ItemKey } from '../../../src/api/core/servicecomment'
import type { ServiceFavorite } from '../../../src/api/core/servicefavorites'
import type { PagePath } from '../../../src/config/pageTable'
import { userOf } from '../../city/people'
import type { Account } from '../../core/accounts'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { now } from '../../core/time'
import { keyOf } from './itemKey'

/** What can be a favourite, by the name of its kind. */
const articles: Record<string, { type: string; table: string; page: PagePath }> = {
  咨询新闻: { type: '新闻', table: 'core/newsarticle', page: 'views/core/news/newsRelease/newsRelease-view' },
  知识库: { type: '知识', table: 'core/knowledgebase', page: 'views/core/knowledge/knowledge-view' },
}

type Own<Row> = Row & { createUserId: number }
const owned = { see: 'owner', delete: 'owner' } as const

/**
 * The telephone number is an element of its own in content, which is what lets it be replaced
 * later.
 */
const lawyer: CollectContent = {
  content: ['何静', '澜川市法律援助中心', '13800000007', '湖滨区、东岭区'],
  appUrl: 'views/cityservice/legalservice/lawyer/detail?id=1&simple=false',
  image: '/static/sysImg/lawyer-woman.png',
}
const samples: Partial<Own<CollectRecord>>[] = [
  { type: '律师', dataId: userOf('lawyer'), collectContent: JSON.stringify(lawyer), createUserId: userOf('official') },
]

/** What users put aside to find it again: people by themselves, articles as favourites. */
export function collecting(server: Server) {
  server.menu('便民查询', [['我的收藏', 'collection', 'gold', 'views/core/mycollect/index', 'signedIn']])
  const collected = server.table<Own<CollectRecord>>('core/servicecollect', {
    ...owned,
    add: 'users',
    // Looks only through the user's own cards, so two users may collect the same thing.
    adding({ type, dataId }, { user }) {
      // Ids arrive as numbers or as texts, so both are compared as text: 7 and '7' are the same.
      const isSame = (card: CollectRecord) => card.type === type && String(card.dataId) === String(dataId)
      if (collected.having('createUserId', user.userId).some(isSame)) throw refuse('您已收藏')
    },
    rows: samples,
  })
  const favourites = server.table<Own<ServiceFavorite>>('core/servicefavorites', owned)

  // A card is there to reach somebody; the old number may soon be another's.
  server.accounts.whenNumberLeft(({ userId, phone: old }, phone = '') => {
    // Cards of articles are left out, as their dataId is an article's id and might equal a user's
    // id by chance.
    const kinds = Object.values(articles).map(({ type }) => type)
    // Covers the cards of all users, not just those of the one whose number changed. Old and new
    // number are put in as quoted JSON texts, so "13800000007" is replaced only where it is a
    // whole value, not inside a longer text. Without a new number an empty text takes its place,
    // which keeps the JSON valid and the other elements in position.
    for (const card of collected.rows)
      if (old && String(card.dataId) === String(userId) && !kinds.includes(card.type))
        card.collectContent = card.collectContent?.replaceAll(JSON.stringify(old), JSON.stringify(phone))
  })

  // Finds the user's own favourite by the key made from the item; the caller gets undefined when
  // there is none.
  const find = (item: Partial<ItemKey>, { userId }: Account) =>
    favourites.rows.find((row) => row.createUserId === userId && keyOf(row) === keyOf(item))

  /** An article is found again among what else was collected. */
  function cardOf({ infoId, infoSourceMain }: ItemKey, user: Account) {
    // Relies on the caller having checked that the kind is listed; an unlisted one would fail
    // here.
    const { type, table, page } = articles[infoSourceMain]!
    // Reads the article as this user may see it. News has its heading in articleTitle and
    // knowledge in title, so whichever is there is taken.
    const article = server.table<Partial<NewsArticle & KnowledgeEntry>>(table).seen(infoId, user)
    const content: CollectContent = {
      content: [article.articleTitle ?? article.title ?? ''],
      appUrl: `${page}?id=${encodeURIComponent(infoId)}`,
      image: article.thumbnail ?? '',
    }
    return { type, dataId: infoId, collectContent: JSON.stringify(content), createUserId: user.userId }
  }

  server.get('core/servicefavorites/info/:id', ({ params, user }) => favourites.seen(params.id, user))
  // The set leaves each source once, in the order of its first favourite, so a user without
  // favourites gets an empty list.
  server.get('core/servicefavorites/gettabmenu', ({ user }) => [
    ...new Set(favourites.rows.filter((row) => row.createUserId === user.userId).map((row) => row.infoSourceMain)),
  ])
  // Answers 1 or 0 rather than true or false.
  server.post('core/servicefavorites/getfavoritesStatue', ({ body, user }) => (find(body(), user) ? 1 : 0))
  server.post('core/servicefavorites/savefavorites', ({ body, user }) => {
    // Missing parts become empty texts, so the key is built from texts in every case.
    const { infoId = '', infoSourceMain = '', infoSourceDeputy = '', title = '' } = body<ServiceFavorite>()
    const item = { infoId, infoSourceMain, infoSourceDeputy }
    const createUserId = user.userId
    const before = find(item, user)
    // The kind comes from the request, and a plain lookup of a name such as 'constructor' would
    // find something inherited. Only own entries count; for others a favourite is kept without a
    // card.
    const kind = Object.hasOwn(articles, infoSourceMain) ? articles[infoSourceMain] : undefined
    if (before) {
      favourites.remove(before.id)
      // The card has no link to the favourite, so it is sought by owner, type and article. The
      // owner may have deleted it separately, and then there is nothing to remove.
      const card = collected.rows.find(
        (row) => row.createUserId === createUserId && row.type === kind?.type && String(row.dataId) === String(infoId),
      )
      if (card) collected.remove(card.id)
      return '已取消收藏'
    }
    // The card comes before the favourite, so if looking up the article throws, no favourite is
    // left without its card.
    if (kind) collected.add(cardOf(item, user))
    favourites.add({ ...item, title, createUserId, createTime: now() })
    return '收藏成功'
  })
}
