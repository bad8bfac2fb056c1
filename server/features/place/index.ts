import { randomBytes } from 'node:crypto'
import { clientCredentials, placeServer } from '../../../src/config/standIn'
import { department, departments, deptOf } from '../../city/departments'
import { digestOf } from '../../core/live'
import { readPassword } from '../../core/passwords'
import { refuse } from '../../core/refusal'
import { bare, type Server } from '../../core/server'

const lifetime = 12 * 3600_000

const kinds = ['超市', '药店', '餐馆', '幼儿园', '网吧']

/** A few places in each community, known by the number in their code. */
const places = departments
  .filter(({ deptLevel }) => deptLevel === 5)
  .slice(0, 10)
  .flatMap((community) =>
    kinds.map((kind, index) => {
      const street = department(community.parentId)!
      return {
        id: community.deptId * 10 + index,
        placeName: `${community.name}${kind}`,
        placeType: kind,
        placeAddress: `${community.deptAddress}${index + 1}号门`,
        placeContacts: '店长',
        sqBmId: community.deptId,
        jdBmId: street.deptId,
        xsqBmId: street.parentId,
        placeCityId: deptOf('澜川市'),
      }
    }),
  )

/** The places' own server: its accounts and tokens are not those of the app's users. */
export default ({ place, table }: Server) => {
  const tokens = table<{ digest: string; until: number }>('placeTokens')

  place.post('auth/oauth/token', ({ body, request }) => {
    const { username = '', password } = body<{ username: string; password: string }>()
    const known = request.headers.get('authorization') === `Basic ${clientCredentials}`
    if (!known || !placeServer.accounts.includes(username) || readPassword(password) !== placeServer.password) {
      return bare({ code: 1, msg: '用户名或密码错误' }, 401)
    }
    const token = randomBytes(24).toString('base64url')
    tokens.rows = tokens.rows.filter(({ until }) => until > Date.now())
    tokens.add({ digest: digestOf(token), until: Date.now() + lifetime })
    return bare({ access_token: token, token_type: 'bearer' })
  })

  place.get('epidemiccontrol/dxplacecode/:id', ({ params, request }) => {
    const token = request.headers.get('authorization')?.replace('Bearer ', '') ?? ''
    const known = tokens.rows.find(({ digest }) => digest === digestOf(token))
    if (!known || known.until < Date.now()) throw refuse('令牌已失效', 424)
    const found = places.find(({ id }) => String(id) === params.id)
    if (!found) throw refuse('场所不存在')
    return found
  })
}
