import { type NewsArticle, newsArticleApi, type NewsQuery } from '@/api/core/newsarticle'
import { navTo, showToast } from '@/core/app'
import { toQuery } from '@/utils/query'
import { isWebAddress } from '@/utils/webAddress'
import { cardData } from './cardData'

/** Published articles. */
export function useArticles(wanted: NewsQuery) {
  const query = { auditStatus: 5, ...wanted }
  return cardData<NewsArticle[]>(`news ${toQuery(query)}`, [], async () => {
    const { data } = await newsArticleApi.fetchList(query)
    return data?.records ?? []
  })
}

/** An article that is nothing but a link opens as a web page. */
export function openArticle({ id, articleContentType, articleLinkAddress: url }: NewsArticle) {
  if (Number(articleContentType) !== 2) navTo('views/core/news/newsRelease/newsRelease-view', { id })
  else if (isWebAddress(url ?? '')) navTo('views/core/news/newsRelease/newsNavigate', { url })
  else showToast('该链接无法打开')
}
