import { clientCredentials } from '../../../src/config/standIn'
import { refuse } from '../../core/refusal'
import type { Server } from '../../core/server'

/** A stored picture cut to a tile; nothing for what is no picture. */
async function thumbnail(picture: Response, ...size: [width: number, height: number]) {
  try {
    const { default: sharp } = await import('sharp')
    const [width, height] = size.map((length) => Math.min(length, 1000))
    const tile = sharp(await picture.arrayBuffer())
      .rotate()
      .flatten({ background: '#fff' })
      .resize(width, height, { withoutEnlargement: true })
    const headers = new Headers(picture.headers)
    headers.set('Content-Type', 'image/jpeg')
    return new Response(new Uint8Array(await tile.jpeg().toBuffer()), { headers })
  } catch {
    return undefined
  }
}

/** Stored files. A picture is fetched without a session, so only its name keeps it from strangers. */
export default (server: Server) => {
  const { files } = server

  async function keep(file: unknown, user: Parameters<typeof files.add>[2]) {
    if (!(file instanceof Blob)) throw refuse('没有收到文件，请重新上传')
    const name = 'name' in file ? String(file.name) : 'file'
    return files.add(name, new Uint8Array(await file.arrayBuffer()), user)
  }

  server.open.post('admin/sys-file/upload', ({ body, user, request }) => {
    const authorization = request.headers.get('authorization')
    if (!user && authorization !== `Basic ${clientCredentials}`) throw refuse('请先登录', authorization ? 424 : 401)
    return keep(body().file, user)
  })
  // Photos of identity cards, read before there is an account.
  server.open.post('admin/sys-file/nmuploadnm', ({ body, user }) => keep(body().file, user))

  server.post('admin/sys-file/uploadByBase64', ({ body, user }) => {
    const { imgByBase64 = '' } = body<{ imgByBase64: string }>()
    const [, ending, text = ''] = /^data:image\/(png|jpeg|gif|webp);base64,(.+)$/s.exec(imgByBase64) ?? []
    if (!ending) throw refuse('图片格式不正确')
    return files.add(`picture.${ending}`, new Uint8Array(Buffer.from(text, 'base64')), user)
  })

  server.open.get('admin/sys-file/:bucket/:name', async ({ params, query: { w, h }, request }) => {
    const whole = files.answer(params.name, request)
    return (w && h && (await thumbnail(whole.clone(), Number(w), Number(h)))) || whole
  })
}
