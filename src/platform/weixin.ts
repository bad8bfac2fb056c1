import { phone } from './phone'

declare module './phone' {
  interface Phone {
    /** The WeChat app, where the shell can reach it. */
    weixin?: { installed: boolean; launchMiniProgram(program: { id: string; type: number; path: string }): void }
  }
}

export const weixinInstalled = () => phone('weixin')?.installed ?? false

export function launchMiniProgram(program: { id: string; type: number; path: string }) {
  phone('weixin')?.launchMiniProgram(program)
}
