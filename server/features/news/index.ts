import type { ServiceComment } from '../../../src/api/core/servicecomment'
import { toQuery } from '../../../src/utils/query'
import { readJson } from '../../../src/utils/readJson'
import { people } from '../../city/people'
import { refuse } from '../../core/refusal'
import { redirect, type Server } from '../../core/server'
import { pageOf } from '../../core/table'
import { daysFrom } from '../../core/time'
import { type Article, articles, categories, waterSchedule } from './articles'
import { apart, models } from './apart'

const schedule = `杨柳社区停水时间表（周六）

1 至 6 号楼     9:00 至 10:30
7 至 12 号楼   10:30 至 12:00

供水车停在社区广场东侧，请自带容器。
`

/** What people say about the lift. */
const said = [
  ['neighbour', '我们楼也想装，请问玻璃电梯井冬天会不会很冷？'],
  ['newcomer', '写得很清楚，已经转给楼长了。'],
  ['resident', '老人下楼方便多了，值得！'],
]

/** Deployments have names and numbers of their own for what are the same news here. */
const channels: Record<string, number> = { 1: 14, 36: 14, 28: 15, 29: 15, 30: 15, 31: 15 }
const isOf = ({ categoryId }: Article, id: string) => categoryId === (channels[id] ?? Number(id))

/** The channels that a list offers, as JSON text; one without a number stands for all. */
function isOffered(article: Article, list: string) {
  const offered = readJson<(string | { id: string })[]>(list) ?? []
  const ids = offered.map((channel) => (typeof channel === 'string' ? channel : channel.id))
  return !ids.length || ids.some((id) => !Number(id) || isOf(article, id))
}

const isUnder = (area: string | null, other: string | null) => `${area}->`.startsWith(`${other}->`)

/** News of the city, read with or without a session. */
export default (server: Server) => {
  server.menu('便民查询', [['城市新闻', 'news', 'orange', 'views/core/news/newsRelease/index']])
  const { open, files, web } = server
  files.add(waterSchedule.originName, new TextEncoder().encode(schedule), waterSchedule.fileName)
  const news = server.table<Article>('core/newsarticle', {
    rows: [...articles, ...apart],
    see: 'everyone',
    like: ['articleTitle'],
    filters: {
      // Deployments have names of their own for the city's news. Whoever asks for one channel gets all of it.
      typeModel: (article, model, _, { categoryId }) =>
        !!Number(categoryId) || (models.has(model) ? article.typeModel === model : !models.has(article.typeModel)),
      typeList: isOffered,
      newsTypeStr: (article, ids) => ids.split(',').some((id) => isOf(article, id)),
      categoryId: (article, id) => id === '0' || isOf(article, id),
      // What is for a whole city concerns each of its communities.
      areaText: (article, area) => isUnder(article.areaText, area) || isUnder(area, article.areaText),
    },
  })

  const { id: infoId, articleTitle: title } = news.rows.find(({ articleTitle }) => articleTitle?.includes('电梯'))!
  const comments = server.table<ServiceComment>('core/servicecomment')
  for (const [index, [by, infoComment]] of said.entries()) {
    const { userId, nickname: userName } = people.find(({ username }) => username === by)!
    const of = { infoId, infoSourceMain: '咨询新闻', infoSourceDeputy: '咨询新闻', title }
    comments.add({ ...of, userId, userName, infoComment, checkStatus: '9', publishTime: daysFrom(index - 3) })
  }

  /** A link within this server is given with the address under which it was called; the app itself finds a video. */
  const sent = (article: Article, origin: string) => {
    const link = article.articleLinkAddress
    return {
      ...article,
      articleLinkAddress: article.articleContentType === 2 && link?.startsWith('/') ? origin + link : link,
    }
  }

  open.get('core/newsarticle/list', ({ query, user, origin }) => {
    const page = pageOf(news.select(query, user), query)
    return { ...page, records: page.records.map((article) => sent(article, origin)) }
  })
  for (const path of ['core/newsarticle/:id', 'core/newsarticle/info/:id'] as const)
    open.get(path, ({ params, origin }) => {
      const article = news.find(params.id)
      if (!article) throw refuse('该新闻不存在或已下线')
      article.openNumberTimes++
      return sent(article, origin)
    })

  // What is shared of an article leads into the app, with the app's own picture where the article has none.
  const page = '/#/views/core/news/newsRelease/newsRelease-view'
  web.get('articlePublic.html', ({ query: { id = '' } }) => redirect(`${page}?${toQuery({ id })}`))
  web.get('img/news.89a9e9fe.jpg', () => redirect('/static/icon.png'))

  for (const name of ['list', 'listNotPower']) open.get(`core/newscategory/${name}`, () => categories)
}
