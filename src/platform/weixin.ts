import { phone } from './phone'
import { storage } from './storage'

interface WeixinProfile {
  openId: string
  nickName?: string
  [field: string]: unknown
}

/** A text, or a web page with its picture. */
export type SharedMessage = { text: string } | { href: string; title: string; summary: string; picture: string }

declare module './phone' {
  interface Phone {
    /** The WeChat app, where the shell can reach it. */
    weixin?: {
      installed: boolean
      launchMiniProgram(program: { id: string; type: number; path: string }): void
      /** Into a chat that the user chooses. */
      share(message: SharedMessage): Promise<void>
      signIn(): Promise<WeixinProfile>
    }
  }
}

function weixin() {
  const app = phone('weixin')
  if (!app?.installed) throw new Error('没有找到微信')
  return app
}

export const weixinInstalled = () => phone('weixin')?.installed ?? false

export function launchMiniProgram(program: { id: string; type: number; path: string }) {
  phone('weixin')?.launchMiniProgram(program)
}

export const shareToWeixin = async (message: SharedMessage) => weixin().share(message)

const newcomerKey = 'weixinNewcomer'

/**
 * Whom WeChat has vouched for and no account knows yet. It is never read from an address, which may be anybody's. The
 * phone keeps it, for it may end the app while the new user takes a photo.
 */
export const newcomer = {
  get openId() {
    return storage.get(newcomerKey)
  },
  set openId(id) {
    storage.set(newcomerKey, id)
  },
}

/** The user's profile, once WeChat has vouched for it. */
export const signInWithWeixin = async () => weixin().signIn()
