/*
 * Keeps likes and comments on items that lie in the tables of other features, naming an item by
 * its kind and id. A like is one row per person and item, put in or taken out by the toggle. A new
 * comment passes the checks in `adding`, which start it as shown ('9') or waiting ('0') by the
 * item's own setting; a reviewer can then move it to '9'. `mayRead` is asked both when a comment
 * is written and when the comments table decides who sees it. The comment routes at the end work
 * with guests too, whose `user` is undefined.
 */
import type { ItemKey, ServiceComment } from '../../../src/api/core/servicecomment'
import type { Account } from '../../core/accounts'
import { handledByItself } from '../../core/byItself'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { now } from '../../core/time'
import { tell } from '../messages/tell'
import type { KeptEntry } from '../knowledge/entries'
import { isFor } from '../knowledge/readers'
import type { Notice, Received } from '../notices'
import { collecting } from './collecting'
import { keyOf } from './itemKey'

/** Where the items of each kind lie, with the word on whether their comments are reviewed. */
const itemTables: Record<string, string> = {
  咨询新闻: 'core/newsarticle',
  通知公告: 'core/tzglnotice',
  知识库: 'core/knowledgebase',
}

interface Like {
  id: number
  item: string
  userId: number
}

/** Comments and likes of items of any kind. */
export default (server: Server) => {
  const likes = server.table<Like>('core/servicepraise')

  // A guest has no userId, so `my` comes out as 0 while `sum` still counts everybody. `keyOf`
  // throws for an item without an id.
  const likesOf = (item: Partial<ItemKey>, user?: Account) => {
    const found = likes.having('item', keyOf(item))
    return { sum: found.length, my: found.filter(({ userId }) => userId === user?.userId).length }
  }

  server.open.post('core/servicepraise/getBySum', ({ body, user }) => likesOf(body(), user))
  server.post('core/servicepraise/toggle', ({ body, user }) => {
    const item = keyOf(body())
    // Looking for the person's own row first keeps it to one like for an item: with 3 likes, a
    // first call gives 4 and a second one 3 again.
    const before = likes.having('item', item).find(({ userId }) => userId === user.userId)
    if (before) likes.remove(before.id)
    else likes.add({ item, userId: user.userId })
    return { msg: before ? '已取消点赞' : '点赞成功', data: likesOf(body(), user) }
  })

  collecting(server)

  /** What is said about a notice is for its publisher and those who received it, about a knowledge entry for those who may read it. */
  function mayRead({ infoSourceMain, infoId }: ItemKey, user?: Account) {
    if (infoSourceMain === '知识库') {
      const entry = server.table<KeptEntry>(itemTables[infoSourceMain]!).find(infoId)
      return !!entry && isFor(entry, server, user)
    }
    // Kinds other than these two are open to everybody, guests included. Whether the item exists
    // is checked separately in `adding`.
    if (infoSourceMain !== '通知公告') return true
    if (!user) return false
    const notice = server.table<Notice>(itemTables[infoSourceMain]!).find(infoId)
    return notice?.createUserId === user.userId || !!receivedBy(user.userId, infoId)
  }

  const receivedBy = (userId: number, noticeId: unknown) =>
    server
      .table<Received>('core/tzgltzjs')
      .having('jsYrid', userId)
      .find(({ xxLyid }) => String(xxLyid) === String(noticeId))

  /** The publisher hears of each comment on a notice, and who has asked there of what the publisher answers. */
  function tellOthers({ id, xxTitle, createUserId }: Notice, { userId, nickname }: Account, text: string) {
    const news = `${nickname}评论“${xxTitle}”：${text}`
    if (createUserId !== userId)
      return tell(server, createUserId, '通知公告', news, `views/core/tzgltzjs/tzglMy/release-button?id=${id}`)
    // Reached only when the publisher is the one commenting. Ids repeat between kinds, so news or
    // knowledge comments with the same number have to be sifted out.
    const said = comments.having('infoId', id).filter(({ infoSourceMain }) => infoSourceMain === '通知公告')
    for (const asker of new Set(said.map((comment) => comment.userId))) {
      // The link needs the id of the receiver's own row, not that of the notice. Somebody without
      // such a row gets no message.
      const own = receivedBy(asker, id)
      if (own) tell(server, asker, '通知公告', news, `views/core/tzgltzjs/tzglRelease/tzglRelease-view?id=${own.id}`)
    }
  }

  const isReviewer = ({ userId }: ServiceComment, user: Account) =>
    userId !== user.userId && server.can(user, 'DXROLE_CITY')

  const comments = server.table<ServiceComment & { createTime?: string }>('core/servicecomment', {
    owner: 'userId',
    // A comment at '0' is seen by its writer and by reviewers who may read the item; for others it
    // has to reach '9'.
    see: (comment, user) =>
      mayRead(comment, user) &&
      (comment.checkStatus === '9' || comment.userId === user.userId || isReviewer(comment, user)),
    add: 'users',
    change: isReviewer,
    fixed: ['userName', 'publishTime'],
    lastWords: () => true,
    adding(comment, { user }) {
      // The length is measured after trimming, so 100 characters with blanks around them still
      // pass.
      const text = comment.infoComment?.trim()
      if (!text) throw refuse('评论内容不能为空')
      if (text.length > 100) throw refuse('评论内容不能超过100字')
      // `Object.hasOwn` keeps inherited names such as 'toString' from being taken for a kind. An
      // unknown kind gives false here and is refused below like a missing item.
      const table = Object.hasOwn(itemTables, comment.infoSourceMain) && itemTables[comment.infoSourceMain]
      const item = table && server.table<{ isComment?: string; isCommentCheck?: string }>(table).find(comment.infoId)
      if (!item || !mayRead(comment, user)) throw refuse('该内容不存在或已下线')
      if (item.isComment !== '开') throw refuse('该内容已关闭评论')
      // Worked out here and assigned over the comment, so a status sent along by the writer has no
      // effect.
      const checkStatus = item.isCommentCheck === '开' ? '0' : '9'
      Object.assign(comment, { infoComment: text, userName: user.nickname, checkStatus, publishTime: now() })
      // Stands after the refusals, so a refused comment sends no message.
      if (comment.infoSourceMain === '通知公告') tellOthers(item as Notice, user, text)
    },
    // A review decides whether a comment shows, never what it says.
    changing: (comment, before) =>
      Object.assign(comment, before, { checkStatus: comment.checkStatus === '9' ? '9' : '0' }),
  })

  handledByItself(
    server,
    comments,
    (account, comment) => isReviewer(comment, account),
    ({ checkStatus }) => checkStatus !== '9',
    (comment) => (comment.checkStatus = '9'),
  )

  function publishedOn(item: Partial<ItemKey>) {
    // The id alone would mix news 1 with notice 1, so the lookup by id is followed by a comparison
    // of the whole key. `toReversed` puts the last row first without turning the found list
    // itself.
    const key = keyOf(item)
    const said = comments.having('infoId', item.infoId).toReversed()
    return said.filter((comment) => comment.checkStatus === '9' && keyOf(comment) === key)
  }
  server.open.get('core/servicecomment/page', ({ query, user }) => {
    const among = query.infoId ? comments.having('infoId', query.infoId).toReversed() : undefined
    if (user) return pageOf(comments.select(query, user, among), query)
    // Without a user `mayRead` is false for notices, so a guest gets an empty page there.
    return pageOf(
      publishedOn(query).filter((comment) => mayRead(comment)),
      query,
    )
  })
  server.open.post('core/servicecomment/getBySum', ({ body, user }) => {
    const shown = publishedOn(body())
    return { sum: shown.length, my: shown.filter(({ userId }) => userId === user?.userId).length }
  })
}
