import { masked, showToast } from './feedback'
import { topPage } from './parts/openPage'

/** Code that a tap needs first: on a slow line it comes too late for whoever has left the page. */
export async function codeFor<Code>(load: () => Promise<Code>) {
  const page = topPage()
  const code = await masked(load).catch((error) => {
    console.error('code did not load', error)
    if (topPage() === page) showToast('加载失败，请检查网络')
    return undefined
  })
  return topPage() === page ? code : undefined
}
