/*
 * Answers a preview request in one of two ways: a PDF is redirected to the viewer page, and other
 * files become an HTML page here. The request carries an address in base64, of which only the file
 * name serves to find the stored file. Pictures are merely linked, while the bytes of other files
 * are loaded inside `read`.
 */
import { refuse } from '../../core/refusal'
import { redirect, type Server } from '../../core/server'
import { inTurn } from '../../core/turns'

/** Reading a document takes much memory. */
const read = inTurn()

/** Shows stored files as pages: pictures, PDF, texts and what is written in office documents. */
export default (server: Server) => {
  server.preview.get('onlinePreview', ({ query, origin }) => {
    const address = Buffer.from(query.url ?? '', 'base64').toString('utf8')
    // Drops query and fragment, keeps the last part of the path and decodes it:
    // /files/a%20b.pdf?x=1 gives `a b.pdf`.
    const file = server.files.find(decodeURIComponent(address.split(/[?#]/)[0]!.split('/').at(-1)!))
    if (!file) throw refuse('文件不存在', 404)
    const source = `${origin}/api${file.url}`
    if (file.fileType === 'pdf') {
      const viewer = `/hybrid/html/pdf.html?url=${encodeURIComponent(source)}`
      return redirect(viewer)
    }
    const headers = {
      'Content-Type': 'text/html; charset=utf-8',
      'Content-Security-Policy': "default-src 'none'; img-src *; style-src 'unsafe-inline'",
    }
    return async () => {
      const { pageMeanwhile, pageOf } = await import('./page')
      const shown = { title: file.originName, type: file.fileType, source }
      if (/^(png|jpe?g|gif|webp|bmp)$/.test(file.fileType)) return new Response(pageOf(shown), { headers })
      const bytes = async () => new Uint8Array(await server.files.answer(file.fileName).arrayBuffer())
      // When reading fails, the result is undefined, and a page with no type and no bytes is shown
      // instead of an error.
      const page = await read(async () => pageMeanwhile({ ...shown, bytes: await bytes() })).catch(() => undefined)
      return new Response(page ?? pageOf({ ...shown, type: '', bytes: new Uint8Array() }), { headers })
    }
  })
}
