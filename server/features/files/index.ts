import { clientCredentials } from '../../../src/config/standIn'
import type { Account } from '../../core/accounts'
import { Upload } from '../../core/contents'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'
import { inTurn } from '../../core/turns'

/** Drawing takes much memory and all processors. */
const draw = inTurn()
const mostPoints = 50_000_000

/** A stored picture cut to a tile; nothing for what is no picture, or one made to keep the server busy. */
async function thumbnail(picture: Response, ...size: [width: number, height: number]) {
  try {
    const { default: sharp } = await import('sharp')
    const [width, height] = size.map((length) => Math.min(length, 1000))
    const tile = sharp(await picture.arrayBuffer(), { limitInputPixels: mostPoints })
      .timeout({ seconds: 3 })
      .rotate()
      .flatten({ background: '#fff' })
      .resize(width, height, { withoutEnlargement: true })
    const headers = new Headers(picture.headers)
    headers.set('Content-Type', 'image/jpeg')
    headers.delete('Content-Length')
    return new Response(new Uint8Array(await tile.jpeg().toBuffer()), { headers })
  } catch {
    return undefined
  }
}

/** Stored files. A picture is fetched without a session, so only its name keeps it from strangers. */
export default (server: Server) => {
  const { files } = server

  function keep(file: unknown, user: Account | undefined) {
    if (!(file instanceof Upload)) throw refuse('没有收到文件，请重新上传')
    return () => files.keep(file, user)
  }

  server.open.post('admin/sys-file/upload', ({ body, user, request }) => {
    const authorization = request.headers.get('authorization')
    if (!user && authorization !== `Basic ${clientCredentials}`) throw refuse('请先登录', authorization ? 424 : 401)
    return keep(body().file, user)
  })
  // Photos of identity cards, read before there is an account.
  server.open.post('admin/sys-file/nmuploadnm', ({ body, user }) => keep(body().file, user))

  server.post('admin/sys-file/uploadByBase64', ({ body, user }) => {
    const { imgByBase64 } = body<{ imgByBase64: string }>()
    const [, ending, text = ''] = /^data:image\/(png|jpeg|gif|webp);base64,(.+)$/s.exec(String(imgByBase64)) ?? []
    if (!ending) throw refuse('图片格式不正确')
    return async () => files.keep(await files.receive(`picture.${ending}`, [Buffer.from(text, 'base64')]), user)
  })

  server.open.get('admin/sys-file/:bucket/:name', ({ params: { name }, query: { w, h }, request }) => {
    const isTile = w && h && files.find(name)
    if (!isTile) return files.answer(name, request)
    return async () =>
      (await draw(() => thumbnail(files.answer(name), Number(w), Number(h)))) ?? files.answer(name, request)
  })
}
