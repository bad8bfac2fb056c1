import type { NewsArticle } from '@/api/core/newsarticle'
import { showToast } from '@/platform/feedback'
import { navTo } from '@/core/navigation'
import { isWebAddress } from '@/utils/webAddress'

/** An article that is nothing but a link opens as a web page. */
export function openArticle({ id, articleContentType, articleLinkAddress: url }: NewsArticle, navTitle?: string) {
  if (Number(articleContentType) !== 2)
    navTo('views/core/news/newsRelease/newsRelease-view', { id, ...(navTitle && { navTitle }) })
  else if (isWebAddress(url ?? '')) navTo('views/core/news/newsRelease/newsNavigate', { url })
  else showToast('该链接无法打开')
}

/** The narrowest name of an area path. */
export const areaName = (areaText?: string | null) => areaText?.split('->').at(-1)
