// @vitest-environment node
import { expect, it } from 'vitest'
import type { LegalAidApplication } from '../../../src/api/cityservice/legalserviceassistance'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import legalaid from '.'

/**
 * The server is kept beside fetch because the second test reaches into its accounts directly to
 * close one.
 */
const { server, fetch } = buildServer([legalaid])
const call = callsTo<LegalAidApplication>(() => fetch, 'cityservice/legalserviceassistance')
const person = { name: '林晓雯', idcard: '153002197203030040', tel: '13800000002' }

it('only the office decides on an application, and on a closed case nobody', async () => {
  // An application without name, idcard and tel is refused, so the next request adds person and
  // succeeds.
  expect((await call('resident', 'POST ', { assistanceStatus: 0 })).code).toBe(1)
  // isAssign and isWork are sent along on purpose: the reply must lack both, which shows that an
  // applicant can't set them.
  const { data } = await call('resident', 'POST ', { ...person, assistanceStatus: 0, isAssign: 1, isWork: 1 })
  expect(data).toMatchObject({ assistanceStatus: 0, createUserId: userOf('resident') })
  expect(data).not.toHaveProperty('isAssign')
  expect(data).not.toHaveProperty('isWork')
  const { id } = data

  // The phone here is a decoy. The last check expects the phone and name of the office with orgaId
  // 1 instead.
  const approval = { id, assistanceStatus: 1, isAssign: 0, orgaId: 1, phone: '别处的电话' }
  const closing = { ...approval, isAssign: 1 }
  // The order matters, since the rows act on one application in turn. Closing fails before
  // approval, the fifth row approves, a second decision then fails, the eighth row closes, and the
  // last shows that a closed case can't be opened again.
  const tries: [as: string, request: string, body: object | undefined, code: number][] = [
    ['neighbour', `GET /${id}`, undefined, 1],
    ['official', `GET /${id}`, undefined, 1],
    ['resident', 'PUT ', approval, 1],
    ['lawyer', 'PUT /editById', closing, 1],
    ['lawyer', 'PUT ', approval, 0],
    ['lawyer', 'PUT ', { ...approval, assistanceStatus: 2 }, 1],
    ['resident', 'PUT /editById', closing, 1],
    ['lawyer', 'PUT /editById', closing, 0],
    ['lawyer', 'PUT /editById', { ...closing, isAssign: 0 }, 1],
  ]
  for (const [as, request, body, code] of tries)
    expect((await call(as, request, body)).code, `${as} ${request} ${JSON.stringify(body)}`).toBe(code)
  expect((await call('resident', `GET /${id}`)).data).toMatchObject({
    ...person,
    assistanceStatus: 1,
    isAssign: 1,
    assistanceCode: expect.stringMatching(/^FY\d{8}$/),
    orgaName: '澜川市法律援助中心',
    phone: '0475-5550101',
  })
})

it('leaves to administrators what no other reviewer can decide on', async () => {
  const ask = async (as: string) => (await call(as, 'POST ', { ...person, assistanceStatus: 0 })).data.id
  const decide = async (as: string, id: number) => (await call(as, 'PUT ', { id, assistanceStatus: 2 })).code
  // One application belongs to the reviewer himself and one to somebody else.
  const [own, another] = [await ask('lawyer'), await ask('resident')]
  // Nobody decides on his own application, so the lawyer's falls to the admin.
  expect([await decide('lawyer', own), await decide('admin', own)]).toEqual([1, 0])
  expect(await decide('admin', another)).toBe(1)
  // While the lawyer's account is open the admin is refused the resident's application; closing
  // that account leaves no other reviewer, and the same request succeeds.
  server.accounts.close(server.accounts.byName('lawyer')!)
  expect(await decide('admin', another)).toBe(0)
})
