/*
 * Gives the state in `smrzState` its label and colour, anything unlisted counting as 待认证, and
 * names the pages around verification.
 */
import { states } from '@/components/page/states'

export const { state, at } = states('smrzState', {
  认证成功: ['已认证', 'success'],
  认证失败: ['认证失败', 'danger'],
  other: ['待认证', 'warning'],
})

export const settingsPage = 'views/cityservice/member/memberinfo/index'
export const verificationPage = 'views/cityservice/member/real/authInfo'
export const applicationPage = 'views/cityservice/member/real/authentication'
