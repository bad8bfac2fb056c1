import { path, request } from '@/utils/request'

export interface UpdateRecord {
  /** 0 as the user likes, 1 forced, 2 silent. */
  isForcedUpdate: number | string
  /** A full package that the system installs, or a part that the app puts in place itself. */
  packageType: 'apk' | 'wgt'
  /** Web address or path on the server. */
  packageUrl: string
  versionNum: string
  /** Release notes as HTML. */
  updatesContent: string
  /** MD5 digest in hexadecimal; may be empty. */
  fileMd5: string
}

export const mobileVersionApi = {
  /** No `data`: the installed version is the newest. */
  checkApp: (system: string, appId: string, version: string, userId: number | string) =>
    request.get<UpdateRecord | null>(
      path`core/mobileversion/checkappver/${system}/${appId}/${version}`,
      { userId },
      { isPrompt: false, load: false },
    ),
}
