import type { Server } from '../../core/server'

const shown = (folder: string) => {
  return ({ params }: { params: { name: string } }) =>
    new Response(null, { status: 302, headers: { Location: `/static/${folder}/${encodeURIComponent(params.name)}` } })
}

/** Pictures that other servers keep lie among the app's own: the chat's faces, notice pictures, the sample city. */
export default ({ web, open }: Server) => {
  web.get('static/images/face/:name', shown('images/face'))
  web.get('static/avatar/:name', shown('avatar'))
  open.get('admin/sys-file/sample/:name', shown('images/sample'))
}
