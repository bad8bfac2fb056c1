// @vitest-environment node
import { expect, it, vi } from 'vitest'
import { handledByItself } from './byItself'
import { buildServer } from './server'

// With `testing` set, `handledByItself` returns at once and nothing would be handled.
vi.mock('./testing', async (original) => ({ ...(await original()), testing: false }))
vi.useFakeTimers({ toFake: ['setInterval'] })

interface Letter {
  id: number
  createTime: string
  isRead: boolean
  readBy?: string
}

it('goes on in an office whose last clerk has left', async () => {
  const { server } = buildServer([])
  const isClerk = ({ roles }: { roles: string[] }) => roles.includes('ROLE_GRID')
  const letters = server.table<Letter>('letters', {
    see: (_, user) => isClerk(user),
    change: (_, user) => isClerk(user),
    changing: (letter, _, { user }) => Object.assign(letter, { readBy: user.nickname }),
    rows: [{ id: 1, createTime: '2026-01-01 08:00:00', isRead: false }],
  })
  const waits = ({ isRead }: Letter) => !isRead
  handledByItself(server, letters, isClerk, waits, ({ id }, call) => letters.change(call, { id, isRead: true }))
  for (const clerk of server.accounts.having('ROLE_GRID')) server.accounts.close(clerk)
  // One round of the 15 seconds that `handledByItself` asks for.
  vi.advanceTimersByTime(15_000)
  await expect.poll(() => ({ ...letters.rows[0] })).toMatchObject({ isRead: true, readBy: '方正平' })
})
