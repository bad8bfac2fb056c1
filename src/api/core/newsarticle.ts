import { path, type PageResult, request } from '@/utils/request'
import { session } from '@/utils/request/session'

export interface NewsArticle {
  id: number
  articleTitle: string
  articleSubTitle: string | null
  /** HTML. */
  articleContent: string
  /** 0 with an uploaded video, 1 with a linked one, 2 nothing but a link; anything else is text alone. */
  articleContentType: number
  articleLinkAddress: string | null
  videoAddress: string | null
  thumbnail: string | null
  createTime: string
  releaseTime: string
  /** The publishing area: names from the top down, joined by "->". */
  areaText: string | null
  openNumberTimes: number
  categoryId: number
  /** 1: pinned. */
  isOnTop: number
  /** `SysFile` records as JSON text. */
  attachments: string | null
  /** "开" or "关". */
  isComment: string
  isPraise: string
  isCommentCheck: string
}

export interface NewsQuery {
  current?: number
  size?: number
  /** 5: published. */
  auditStatus?: number
  typeModel?: string
  categoryId?: number | string
  /** Categories, joined by ",". */
  newsTypeStr?: string
  /** The channels offered, as JSON text. */
  typeList?: string
  areaText?: string
  articleTitle?: string
  /** 1: those for the home page's carousel. */
  isCarousel?: number
}

const quiet = { isPrompt: false }

export const newsArticleApi = {
  /** Needs no session. */
  fetchList: (query: NewsQuery) => request.get<PageResult<NewsArticle> | null>('core/newsarticle/list', query, quiet),
  getObj: (id: number | string) =>
    request.get<NewsArticle | null>(
      session.token ? path`core/newsarticle/${id}` : path`core/newsarticle/info/${id}`,
      undefined,
      quiet,
    ),
}
