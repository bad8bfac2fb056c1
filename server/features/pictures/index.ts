import { redirect, type Server } from '../../core/server'

const shown =
  (folder: string) =>
  ({ params }: { params: { name: string } }) =>
    redirect(`/static/${folder}/${encodeURIComponent(params.name)}`)

const samples = import.meta.glob<string>('./sample/*', { query: '?inline', import: 'default', eager: true })

/** Pictures that other servers keep lie among the app's own: the chat's faces. Those of the sample city are stored. */
export default ({ web, files }: Server) => {
  web.get('static/images/face/:name', shown('images/face'))
  web.get('static/avatar/:name', shown('avatar'))
  for (const [path, data] of Object.entries(samples)) {
    const name = path.slice('./sample/'.length)
    files.add(name, Buffer.from(data.slice(data.indexOf(',') + 1), 'base64'), name)
  }
}
