import { refuse } from '../../core/refusal'
import { bare, type Server } from '../../core/server'
import { isIdCard } from '../../../src/utils/idCard'
import { readIdNumber } from '../../city/people'

/** What the card on a stored photo says, if it can be read. */
export function readCard(server: Server, fileName: string) {
  const photo = server.files.find(fileName)?.originName ?? ''
  const [, name, idcard = ''] = /^([\p{Script=Han}·]+)[ _-]?(\d{17}[\dX])\./iu.exec(photo) ?? []
  return name && isIdCard(idcard) ? { name, idcard, ...readIdNumber(idcard) } : undefined
}

/**
 * Reads identity cards, by what the photo's file is called: "钱多多 153002199001010016.jpg".
 * Any other photo cannot be read, and the app lets the person type.
 */
export default (server: Server) => {
  server.open.get('core/ocr/idcard/:side/:bucket/:name', ({ params }) => {
    const card = params.side === 'front' && readCard(server, params.name)
    if (!card) throw refuse('未识别到身份证信息')
    return bare({ code: '0', msg: 'success', data: card })
  })
}
