/*
 * Asks the server for news lists, remembered by `cardData` under the whole query.
 */
import { type NewsArticle, newsArticleApi, type NewsQuery } from '@/api/core/newsarticle'
import { toQuery } from '@/utils/query'
import { cardData } from './cardData'

/** Published articles. */
export function useArticles(wanted: NewsQuery) {
  // An `auditStatus` in `wanted` replaces the 5.
  const query = { auditStatus: 5, ...wanted }
  return cardData<NewsArticle[]>(`news ${toQuery(query)}`, [], async () => {
    const { data } = await newsArticleApi.fetchList(query)
    return data?.records ?? []
  })
}
