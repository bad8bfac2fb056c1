import type { ItemKey, ServiceComment } from '../../../src/api/core/servicecomment'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { now } from '../../core/time'

/** Where the items of each kind lie, with the word on whether their comments are reviewed. */
const itemTables: Record<string, string> = {
  咨询新闻: 'core/newsarticle',
  通知公告: 'core/newsarticle',
  知识库: 'core/knowledgebase',
}

const keyOf = ({ infoId, infoSourceMain, infoSourceDeputy }: Partial<ItemKey>) => {
  if (!infoId) throw refuse('没有指明内容')
  return JSON.stringify([String(infoId), infoSourceMain ?? '', infoSourceDeputy ?? ''])
}

/** Comments and likes of items of any kind. */
export default (server: Server) => {
  const likes = new Map<string, Set<number>>()

  const likesOf = (item: Partial<ItemKey>, userId?: number) => {
    const users = likes.get(keyOf(item)) ?? new Set()
    return { sum: users.size, my: userId && users.has(userId) ? 1 : 0 }
  }

  server.open.post('core/servicepraise/getBySum', ({ body, user }) => likesOf(body(), user?.userId))
  server.post('core/servicepraise/toggle', ({ body, user }) => {
    const key = keyOf(body())
    const users = likes.get(key) ?? new Set()
    likes.set(key, users)
    const liked = !users.delete(user.userId)
    if (liked) users.add(user.userId)
    return { msg: liked ? '点赞成功' : '已取消点赞', data: likesOf(body(), user.userId) }
  })

  const comments = server.table<ServiceComment>('core/servicecomment', {
    owner: 'userId',
    see: (comment, user) => comment.checkStatus === '9' || comment.userId === user.userId,
    fixed: ['userName', 'checkStatus', 'publishTime'],
    adding(comment, { user }) {
      const text = comment.infoComment?.trim()
      if (!text) throw refuse('评论内容不能为空')
      if (text.length > 100) throw refuse('评论内容不能超过100字')
      const item = server
        .table<{ isCommentCheck?: string }>(itemTables[comment.infoSourceMain] ?? '')
        .find(comment.infoId)
      const checkStatus = item?.isCommentCheck === '开' ? '0' : '9'
      Object.assign(comment, { infoComment: text, userName: user.nickname, checkStatus, publishTime: now() })
    },
  })

  server.open.post('core/servicecomment/getBySum', ({ body, user }) => {
    const key = keyOf(body())
    const shown = comments.rows.filter((comment) => comment.checkStatus === '9' && keyOf(comment) === key)
    return { sum: shown.length, my: shown.filter(({ userId }) => userId === user?.userId).length }
  })
}
