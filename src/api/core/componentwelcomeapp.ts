import type { CardEntry } from '@/components/home/cards'
import { alike, path, request } from '@/utils/request'

interface WelcomeApp {
  welcomeName: string
  /** The cards, as JSON text. */
  welcomeConfig: string
}

export const welcomeAppApi = {
  /** Needs no session, and must not fail with one that has ended. */
  getAnonymous: (appCode: string, roleIds: number[]) =>
    request.get<WelcomeApp | null>(
      path`core/componentwelcomeapp/anonymous/${appCode}?roleIds=${roleIds.join()}`,
      undefined,
      { header: { isToken: false } },
    ),
  getInfo: (id: string) => request.get<WelcomeApp | null>(path`core/componentwelcomeapp/getinfo/${id}`),
}

export function cardsOf({ welcomeConfig }: WelcomeApp): CardEntry[] {
  try {
    return alike(JSON.parse(welcomeConfig) as CardEntry[] | null) ?? []
  } catch (error) {
    console.error('cards cannot be read', error)
    return []
  }
}
