export interface Switches {
  platform: string
  terminal: string
  platformSub: string
  /** Parent of the root of the department pickers. */
  deptPid: number
  /** The deployment's own department. */
  deptId?: number
  watermasrkSwitch: boolean
  /** An empty id stands for all channels. */
  newsTypeList: { id: string; name: string }[]
  newsTypeModel: string
  /** Channels that run in the home page's notice ticker. */
  newsTypeNoticeIds?: number[]
  wxShare: boolean
  /** Rule set "高", "中" or "低"; anything else sets no rules. */
  passwordVerification: string
  codeLoginSwitch: boolean
  codeRegisterSwitch: boolean
  mainWebTopBoxSwitch: boolean
  passwordRetrievalPeople: boolean
  phoneReplacement: boolean
  /** Workflows with a header picture. */
  workflowTopImage?: string[]

  /** The next three are the server's alone: the home page's white mask in ms, masked personal data, grey interface. */
  mianMaskTime?: number
  isTm?: boolean
  globalGray?: boolean
}

const defaults: Omit<Switches, 'platform' | 'terminal' | 'platformSub'> = {
  deptPid: 0,
  watermasrkSwitch: false,
  newsTypeList: [
    { id: '', name: '全部新闻' },
    { id: '14', name: '公告通告' },
    { id: '15', name: '城市要闻' },
    { id: '17', name: '实时新闻' },
  ],
  newsTypeModel: '新闻联播',
  wxShare: false,
  passwordVerification: '高',
  codeLoginSwitch: false,
  codeRegisterSwitch: true,
  mainWebTopBoxSwitch: true,
  passwordRetrievalPeople: true,
  phoneReplacement: true,
}

const channel = (id: string, name: string) => ({ id, name })
const all = channel('', '全部新闻')

/** What a platform's deployments set in place of the defaults, by platform and deployment code. */
export const deployments: Record<string, Record<string, Partial<Switches>>> = {
  halvet: {
    ostel: { passwordRetrievalPeople: false, phoneReplacement: false },
    merith: {
      deptPid: 1,
      deptId: 9,
      newsTypeList: [all, channel('29', 'Merith新闻')],
      newsTypeModel: 'Merith新闻',
      codeLoginSwitch: true,
      wxShare: true,
      mainWebTopBoxSwitch: false,
    },
    keldon: {
      deptPid: 1,
      deptId: 10,
      newsTypeList: [all, channel('30', 'Keldon新闻')],
      newsTypeModel: 'Keldon新闻',
    },
    ruvash: {
      deptPid: 1,
      deptId: 12,
      newsTypeList: [all, channel('28', 'Ruvash新闻')],
      newsTypeModel: 'Ruvash新闻',
    },
    norvik: {
      watermasrkSwitch: true,
      newsTypeList: [all, channel('14', '公告通告')],
      newsTypeModel: '新闻联播',
    },
    qesk: { newsTypeModel: '新闻联播', passwordVerification: '底' },
    sildra: { newsTypeList: [all, channel('1', '活动新闻')], newsTypeModel: '新闻联播' },
    civora: {
      newsTypeModel: 'Fenwic新闻',
      passwordVerification: '底',
      newsTypeNoticeIds: [36],
      newsTypeList: [channel('31', '幸福速递')],
      wxShare: true,
    },
    dalmor: {
      newsTypeModel: '新闻联播',
      passwordVerification: '底',
      newsTypeNoticeIds: [36],
      newsTypeList: [all, channel('14', '公告通告')],
      deptId: 3,
    },
    taskol: {
      watermasrkSwitch: true,
      passwordRetrievalPeople: false,
      newsTypeList: [all, channel('1', '公告通告')],
      newsTypeModel: '新闻联播',
      codeRegisterSwitch: false,
      workflowTopImage: [
        'taskol_wenmingchengshi',
        'taskol_yiqingfangkong',
        'event_taskol_qzsb_tongyong',
        'taskol_huanjingzhili',
        'taskol_zhurenweile',
        'taskol_qzsqfk',
      ],
    },
    vostra: {
      deptPid: 1,
      deptId: 11,
      newsTypeList: [all, channel('14', '公告通告')],
      newsTypeModel: '新闻联播',
    },
  },
  pelvanor: {
    quorin: { newsTypeList: [], newsTypeModel: '党建经典案例', mainWebTopBoxSwitch: false },
  },
}

/** What holds for every deployment of a platform. */
const platformBase: Record<string, Partial<Switches>> = {
  pelvanor: { newsTypeList: [all, channel('1', '公告通告')] },
}

/** What holds for a deployment: each layer replaces whole keys of the one before. */
export const switchesOf = (platform: string, platformSub: string) => ({
  ...defaults,
  ...platformBase[platform],
  ...deployments[platform]?.[platformSub],
})
