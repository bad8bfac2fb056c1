import type { Server } from '../../core/server'
import agreement from './agreement.html?raw'
import privacy from './privacy.html?raw'

const html = (text: string) => new Response(text, { headers: { 'Content-Type': 'text/html; charset=utf-8' } })

/** Texts that the deployment keeps on its web server. */
export default ({ web }: Server) => {
  web.get('static/about/agreement-halvet-people.html', () => html(agreement))
  web.get('static/about/privacy-halvet-people.html', () => html(privacy))
}
