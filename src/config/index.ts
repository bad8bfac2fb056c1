import type { PageAddress } from './pageTable'
import { settings } from './settings'

/** What this build is and which servers it talks to. Fixed from start to end; nobody writes to it. */
export const config = {
  name: settings.name,
  /** Staff have an app of their own. */
  title: settings.name + { people: '群众端', work: '工作端' }[settings.terminal],
  appid: settings.appid,
  platform: `${settings.platform}-${settings.terminal}`,
  tenantId: settings.tenantId,
  apiMode: settings.apiMode,
  apiUrl: settings.apiUrl,
  webUrl: settings.webUrl,
  indexUrl: '/pages/index/halvet-people/index' as const,
  loginUrl: '/pages/login/halvet-people/index' as const,
  iconUrl: '/static/icon.png',
  tabBarLinks: [
    'pages/index/halvet-people/index',
    'pages/msg/index',
    'pages/user/halvet-people/index',
  ] as PageAddress[],
  route: settings.route,
  mode: 'pro',
  watermark: settings.watermark,
  platformSystem: {
    platform: settings.platform,
    terminal: settings.terminal,
    platformSub: settings.platformSub,
    sjsbtj: '10',
    sjwtly: '02',
    longitude: settings.longitude,
    latitude: settings.latitude,
    h5config: settings.h5config,
  },
  wxConfig: { wxLogin: settings.wxLogin },
}

type Config = typeof config

export const get = <Key extends keyof Config>(key: Key): Config[Key] => config[key]

export const tenantId = config.tenantId

/** Scheme, host and port of the main server, without a trailing "/": stored files' paths follow it directly. */
export const serverUrl = config.apiMode + config.apiUrl
