// @vitest-environment node
import { expect, it, test } from 'vitest'
import type { ConsultationThreads, LegalConsultation } from '../../../src/api/cityservice/legalserviceconsule'
import type { LawyerProfile } from '../../../src/api/cityservice/legalservicelawyer'
import { userOf } from '../../city/people'
import { callsTo } from '../../core/callsTo'
import { buildServer } from '../../core/server'
import lawyers from '../lawyers'
import consultations from '.'

/**
 * All tests share this server, so an account that one of them closes stays closed for those after
 * it. That is why leaving is tried with lawyers that no earlier test needs, and the resident, who
 * asks nearly everywhere, leaves last.
 */
const { server, fetch } = buildServer([lawyers, consultations])
const call = callsTo(() => fetch, 'cityservice/legalservice')
/**
 * With 100 to a page, a question that is missing from the result is hidden and not merely on the
 * next page.
 */
const listed = async (as: string, query = '') =>
  (await call<{ records: LegalConsultation[] }>(as, `GET consule/page?size=100&${query}`)).data.records
const lease = { consultantTel: '13800000002', consuleContent: '押金不退怎么办？' }
/**
 * Answers the id, which is undefined where the question was refused.
 */
const ask = async (more: Partial<LegalConsultation>) =>
  (await call<LegalConsultation>('resident', 'POST consule', { ...lease, ...more })).data.id

// The last column names who sees the question besides the asker. Whoever is left out must not see
// it at all.
test.each<[string, Partial<LegalConsultation>, Record<string, 'whole' | 'masked'>]>([
  ['private, to one lawyer', { isPublic: 0, lawyerId: userOf('lawyer') }, { lawyer: 'whole' }],
  ['private, to any lawyer', { isPublic: 0 }, { lawyer: 'whole', lawyer2: 'whole' }],
  [
    'public',
    { isPublic: 1, lawyerId: userOf('lawyer') },
    { lawyer: 'whole', lawyer2: 'whole', neighbour: 'masked', official: 'masked' },
  ],
])(
  'a question that is %s is read by whom it is for, and no stranger learns the number',
  async (_, question, readers) => {
    const id = await ask(question)
    for (const as of ['resident', 'lawyer', 'lawyer2', 'neighbour', 'official']) {
      // For somebody not in the table `sight` is undefined, and so is the number expected from all
      // three ways of reading: thread, single question and list.
      const sight = { resident: 'whole', ...readers }[as]
      const tel = { whole: '13800000002', masked: '138****0002' }[sight ?? '']
      const merged = await call<ConsultationThreads | null>(as, `GET consule/getMergeConsule?consuleId=${id}`)
      const one = await call<LegalConsultation | null>(as, `GET consule/${id}`)
      const found = (await listed(as)).find((row) => row.id === id)
      expect([merged.data?.msgMain.consultantTel, one.data?.consultantTel, found?.consultantTel]).toEqual([
        tel,
        tel,
        tel,
      ])
      // Nor by trying numbers.
      expect((await listed(as, 'consultantTel=13800000002')).some((row) => row.id === id)).toBe(sight === 'whole')
    }
  },
)

it('keeps the files of a public question, and who asks, between asker and lawyer', async () => {
  const consuleId = await ask({ isPublic: 1, consultantName: '林晓雯', attachments: '[{"url":"/contract.png"}]' })
  const files = JSON.stringify({ type: 'image', path: [{ url: '/admin/sys-file/contract.png' }] })
  // The lawyer has to write first, since an asker may only reply to a lawyer who has answered.
  await call('lawyer', 'POST consulereply', { consuleId, replyContent: '请把合同发给我' })
  for (const replyContent of [files, '这是合同'])
    await call('resident', 'POST consulereply', { consuleId, replyContent, replyLawyerUserId: userOf('lawyer') })
  // Gives each line of the only thread as its writer and its text, or the type where it is a file.
  const said = async (as: string) => {
    const { data } = await call<ConsultationThreads>(as, `GET consule/getMergeConsule?consuleId=${consuleId}`)
    return data.replyList[0]!.list.map((one) => [
      one.replyCreateUserName,
      one.replyContentObj?.type ?? one.replyContent,
    ])
  }
  const all = [
    ['何静', '请把合同发给我'],
    ['林晓雯', 'image'],
    ['林晓雯', '这是合同'],
  ]
  expect(await said('resident')).toEqual(all)
  expect(await said('lawyer')).toEqual(all)
  // A stranger reads the lawyer's line unchanged, misses the file altogether, and gets the asker's
  // name masked.
  expect(await said('neighbour')).toEqual([all[0], ['林*雯', '这是合同']])
  const [read] = (await listed('neighbour')).filter(({ id }) => id === consuleId)
  expect(read).toMatchObject({ attachments: '[]', consultantName: '林*雯' })
})

it('tells other lawyers nothing of what one of them and the asker of a private question write', async () => {
  // It names no lawyer, so each of them can open it; what is tested is that the thread still
  // belongs to one.
  const consuleId = await ask({ isPublic: 0 })
  const threads = async (as: string) =>
    (await call<ConsultationThreads>(as, `GET consule/getMergeConsule?consuleId=${consuleId}`)).data.replyList.length
  await call('lawyer', 'POST consulereply', { consuleId, replyContent: '房东叫什么名字？' })
  expect([await threads('resident'), await threads('lawyer'), await threads('lawyer2')]).toEqual([1, 1, 0])
})

it('keeps what each lawyer and the asker have not read apart', async () => {
  const consuleId = await ask({ isPublic: 1 })
  // A lawyer leaves out the last argument; for the asker it says to which lawyer the words go.
  const say = (as: string, replyContent: string, replyLawyerUserId?: number) =>
    call(as, 'POST consulereply', { consuleId, replyContent, replyLawyerUserId })
  const read = (as: string) => call(as, 'PUT consulereply/isRead', { consuleId })
  const unread = async (as: string) => (await listed(as)).find(({ id }) => id === consuleId)?.unReadNum
  const counts = async () => [await unread('resident'), await unread('lawyer'), await unread('lawyer2')]

  // The question itself is the one thing new to each lawyer. The asker gets no number, as nobody
  // has opened it or written yet.
  expect(await counts()).toEqual([undefined, 1, 1])
  // The neighbour is no lawyer, and the resident may not write to a lawyer who has not answered,
  // so both are refused and the counts below are free of them.
  expect((await say('neighbour', '我也想说')).code).toBe(1)
  expect((await say('resident', '您好', userOf('lawyer'))).code).toBe(1)
  for (const lawyer of ['lawyer', 'lawyer2']) {
    await read(lawyer)
    await say(lawyer, '可以协商')
  }
  // One answer from each lawyer waits for the asker. Neither lawyer is told of the other's.
  expect(await counts()).toEqual([2, 0, 0])
  await read('resident')
  await say('resident', '怎么协商？', userOf('lawyer2'))
  // Undefined and not 0 for the asker, because their own last words have not been read; only the
  // lawyer addressed has something new.
  expect(await counts()).toEqual([undefined, 0, 1])
  await read('lawyer2')
  // Once those words are read, the asker's count turns into 0, which the app shows as read.
  expect(await counts()).toEqual([0, 0, 0])
})

it('takes a second rating in place of the first', async () => {
  const lawyerId = userOf('lawyer4')
  const consuleId = await ask({ isPublic: 1 })
  const rate = (as: string, rate: number) => call(as, 'POST rate', { consuleId, lawyerId, rate, rateContent: '' })
  const average = async () =>
    (await call<{ records: LawyerProfile[] }>('resident', 'GET lawyer/page?searchName=苏文静')).data.records[0]?.rateAvg

  // Refused, as this lawyer has not answered the question yet; the reply below is what allows the
  // rating.
  expect((await rate('resident', 5)).code).toBe(1)
  await call('lawyer4', 'POST consulereply', { consuleId, replyContent: '可以' })
  // Refused as well, for only the asker may rate.
  expect((await rate('neighbour', 1)).code).toBe(1)
  await rate('resident', 2)
  await rate('resident', 5)
  // Were the 2 kept beside the 5, the average would be lower than 5.
  expect(await average()).toBe(5)
  expect((await call('resident', `GET rate/${consuleId}/${lawyerId}`)).data).toMatchObject({ rate: 5 })
})

it('takes no question to a lawyer who has left, nor one without words', async () => {
  const lawyerId = userOf('lawyer5')
  const consuleId = await ask({ isPublic: 1 })
  const say = async (as: string, replyContent: string, replyLawyerUserId?: number) =>
    (await call(as, 'POST consulereply', { consuleId, replyContent, replyLawyerUserId })).code
  // The blank reply comes first and is refused. The second is taken, so the lawyer has answered,
  // and the refusal after the account is closed can only come from the leaving.
  expect([await say('lawyer5', ' '), await say('lawyer5', '可以')]).toEqual([1, 0])
  server.accounts.close(server.accounts.byName('lawyer5')!)
  expect(await say('resident', '怎么办？', lawyerId)).toBe(1)
  // Naming a lawyer who has left finds nobody to ask, so the question is refused as a whole.
  expect((await call('resident', 'POST consule', { ...lease, lawyerId })).code).toBe(1)
  // Nor is anybody asked their own question.
  const { data } = await call<LegalConsultation>('lawyer', 'POST consule', { ...lease, isPublic: 1 })
  // The question is public and names nobody, so it would be in the list if it were not the
  // lawyer's own.
  expect((await listed('lawyer', `lawyerId=${userOf('lawyer')}`)).map(({ id }) => id)).not.toContain(data.id)
  expect((await call('lawyer', 'POST consule', { ...lease, lawyerId: userOf('lawyer') })).code).toBe(1)
})

it('passes on what a lawyer who leaves has not answered, but nothing that was said in private', async () => {
  const lawyerId = userOf('lawyer3')
  // Both are private, as `isPublic` is not given, and both name the same lawyer. They differ only
  // in whether that lawyer has replied.
  const [open, answered] = [await ask({ lawyerId }), await ask({ lawyerId })]
  await call('lawyer3', 'POST consulereply', { consuleId: answered, replyContent: '可以' })
  const passedOn = async () =>
    (await listed('lawyer2')).map(({ id }) => id).filter((id) => [open, answered].includes(id))
  const leave = (name: string) => server.accounts.close(server.accounts.byName(name)!)
  expect(await passedOn()).toEqual([])
  leave('lawyer3')
  // The unanswered question now names nobody and so reaches the other lawyers. The answered one
  // holds a private talk and stays hidden.
  expect(await passedOn()).toEqual([open])
  // Nobody answers an asker who has left.
  leave('resident')
  expect(await passedOn()).toEqual([])
})
