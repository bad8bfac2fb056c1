/*
 * Serves a generated list of places over two calls: one trades the client's credentials and an
 * account's password for a token, the other gives out a place to whoever brings a token that still
 * holds. The list is built once, when the module loads, from the first ten departments of level 5
 * crossed with the five kinds. Tokens live in the placeTokens table, where the first call adds and
 * clears rows and the second only reads them.
 */
import { randomBytes } from 'node:crypto'
import { clientCredentials, placeServer } from '../../../src/config/standIn'
import { department, departments, deptOf } from '../../city/departments'
import { digestOf } from '../../core/live'
import { readPassword } from '../../core/passwords'
import { refuse } from '../../core/refusal'
import { positionOf } from '../../city/plan'
import { bare, type Server } from '../../core/server'

const lifetime = 12 * 3600_000

/**
 * The index of a kind is the last digit of a place's id and also picks the manager, so reordering
 * changes known ids; community 123 would give 1230 to 1234.
 */
export const placeKinds = ['超市', '药店', '餐馆', '幼儿园', '网吧']

const managers = ['许文清', '姜晓燕', '蒋正华', '沈立平', '白雪松']

/** A few places in each community, known by the number in their code. */
export const places = departments
  .filter(({ deptLevel }) => deptLevel === 5)
  .slice(0, 10)
  .flatMap((community) =>
    placeKinds.map((kind, index) => {
      const street = department(community.parentId)!
      const { lon = 0, lat = 0 } = positionOf(community.name) ?? {}
      // Spreads the five places around the community's position: the first lies 0.0024 degrees
      // west, the third exactly on it, and the second and fourth 0.0011 degrees north.
      const point = { lng: lon + (index - 2) * 0.0012, lat: lat + (index % 2) * 0.0011 }
      const placeAddress = `${community.deptAddress}${index + 1}号门`
      return {
        id: community.deptId * 10 + index,
        placeName: `${community.name}${kind}`,
        bmlx: kind,
        $bmlx: kind,
        lng: JSON.stringify({ ...point, address: placeAddress }),
        placeAddress,
        placeFzrName: managers[index],
        placeFzrTel: `1390000${community.deptId}${index}`.padEnd(11, '0'),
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
    // Expired tokens are dropped only here, at a login, which is why the lookup below must test
    // `until` itself.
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
