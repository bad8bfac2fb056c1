import { request, type RequestOptions } from '@/utils/request'

/** "WX": the app's WeChat login; "MINI": the mini-program. */
interface SocialIdentity {
  state: 'WX' | 'MINI'
  /** The open id. The app's WeChat login is unbound with the code of an SMS. */
  code: string
}

const asForm: RequestOptions = {
  isPrompt: false,
  load: false,
  header: { 'content-type': 'application/x-www-form-urlencoded' },
}

export const socialApi = {
  bindBySocial: (identity: SocialIdentity) => request.post<boolean>('admin/social/bind', identity, asForm),
  unBindBySocial: (identity: SocialIdentity) => request.post<boolean>('admin/social/unbind', identity, asForm),
}
