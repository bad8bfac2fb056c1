/** One page's navigation bar and scrolling; what is left out follows the default window. */
export interface PageSettings {
  title?: string
  tab?: boolean
  /** 'own': the page draws its header itself; 'fades': a clear bar that fills as the page scrolls. */
  bar?: 'own' | 'none' | 'fades'
  button?: BarButton
  /** Pulling a page down loads it anew. A page that draws its own header draws this below it as well. */
  pullDown?: boolean
  fixed?: boolean
  scrollBar?: boolean
}

export interface BarButton {
  text?: string
  icon?: string
  /** A mark at the icon. */
  dot?: boolean
}

export const tabBar = [
  { text: '首页', path: 'pages/index/halvet-people/index', icon: 'home.png', activeIcon: 'home-active-people.png' },
  { text: '消息', path: 'pages/msg/index', icon: 'cate.png', activeIcon: 'cate-active-people.png' },
  { text: '我的', path: 'pages/user/halvet-people/index', icon: 'user.png', activeIcon: 'user-active-people.png' },
] as const

/** Every screen of the app by folder and file name; a text alone is a title. */
const folders = {
  'pages/index/halvet-people/': {
    index: { tab: true, bar: 'fades', scrollBar: false },
  },
  'pages/login/halvet-people/': {
    index: { title: '会员登录', bar: 'own' },
  },
  'pages/msg/': {
    index: { title: '消息中心', tab: true, bar: 'own' },
    friend: { title: '我的好友', bar: 'own' },
    group: { title: '我的群组', bar: 'own' },
    complaint: { title: '投诉', bar: 'own' },
  },
  'pages/msg/chat/': {
    index: { title: '聊天窗口', bar: 'own', pullDown: true },
  },
  'pages/user/halvet-people/': {
    index: { title: '个人中心', tab: true, bar: 'own' },
  },
  'components/chooseLocation/': {
    'address-search': '地址搜索',
    index: '选择地址',
  },
  'components/online-preview/': {
    'online-preview': '预览',
  },
  'components/uni-ui/uni-map/': {
    tdt: { title: '地图坐标', button: { text: '确定' } },
  },
  'components/uni-ui/uni-map/tyTDiTuMap/': {
    tyTDiTuEdit: { title: '坐标选择', bar: 'own' },
    tyTDiTuSee: { title: '坐标信息', bar: 'own' },
  },
  'components/uni-ui/uni-select/user/': {
    selectUser: '人员选择',
    list: { title: '已选人员列表', bar: 'own' },
  },
  'views/admin/about/': {
    feedback: { title: '帮助与反馈', bar: 'own' },
    guanyu: { title: '关于', bar: 'own' },
    history: { title: '反馈历史', bar: 'own' },
    feedbackDetails: '反馈详情',
  },
  'views/admin/agreement/': {
    'agreement-halvet-people': '用户协议',
  },
  'views/admin/demo/': {
    searchList: { title: '搜索列表', bar: 'own' },
  },
  'views/admin/menu/': {
    index: { title: '我的应用', bar: 'own' },
  },
  'views/admin/pdfviewer/': {
    index: '文件预览',
  },
  'views/admin/privacy/': {
    'privacy-halvet-people': '隐私政策',
  },
  'views/citydata/family/': {
    familyIndex: { title: '家庭列表', bar: 'own' },
    familyEdit: { bar: 'own' },
    familyAdd: '家庭新增',
    familyAddEntity: { title: '家庭住址', bar: 'own' },
    familySee: '家庭查看',
    familyMemberIndex: {},
    familyMemberDetails: '成员详情',
    familyMemberSee: '成员详情',
  },
  'views/citydata/feigongyouzhi/jingjizuzhi/': {
    jingJiIndex: { title: '非公有制经济组织', bar: 'own' },
    jingJiPeople: '人员分配',
    jingJiNew: '经济组织查看页',
    jingJiEdit: '经济组织修改',
    jingJiAdd: '经济组织添加',
  },
  'views/citydata/feigongyouzhi/shehuizuzhi/': {
    sheHuiIndex: { title: '非公有制社会组织', bar: 'own' },
    sheHuiNew: '社会组织修改',
    sheHuiEdit: '社会组织修改',
    sheHuiAdd: '社会组织添加',
  },
  'views/citydata/feigongyouzhi/xinxicaiji/': {
    gtgshIndex: { title: '个体工商户', bar: 'own' },
    sydwIndex: { title: '事业单位', bar: 'own' },
    zjcsIndex: { title: '宗教场所', bar: 'own' },
    yiyuanIndex: { title: '医院', bar: 'own' },
    xxcjEdit: '信息修改',
    xxcjAdd: '信息添加',
    xxcjSee: '信息查看',
  },
  'views/citydata/grid/': {
    gridmanCard: { title: '网格员名片', bar: 'own' },
  },
  'views/citydata/jdrh/dwgl/': {
    index: { title: '负责单位', button: { text: '排查' } },
  },
  'views/citydata/jdrh/notify/': {
    index: { title: '我的报告通告', bar: 'own' },
    notifyInfo: '报告通告详情',
  },
  'views/citydata/jdrh/qingbaoInfo/': {
    index: { title: '情报信息', bar: 'own' },
    qingbaoInfoAdd: '情报信息上报',
  },
  'views/citydata/jdrh/serviceinfo/': {
    index: { title: '服务信息', button: { text: '添加' } },
    addDialog: '新增服务信息',
    seeDialog: '查看服务信息',
    evaluateDialog: '服务评价',
  },
  'views/citydata/jdrh/task/': {
    index: { title: '任务指令管理', bar: 'own' },
    taskFeedbackForm: '任务指令管理上报',
    taskInfo: '任务指令详情',
  },
  'views/citydata/jdrh/transferdw/': {
    index: { title: '消防单位管理', bar: 'own' },
    seeDialog: '单位详情',
    editDialog: '修改单位',
    addDialog: '添加单位',
  },
  'views/citydata/jdrh/yhlhQuery/': {
    index: { title: '隐患排查', button: { text: '登记' } },
  },
  'views/citydata/report/': {
    'chart-sex': '人口性别统计',
    'chart-age': '人口年龄统计',
  },
  'views/citydata/shiyourenkou/czrk/': {
    czrk: '常住人口',
    czrkAdd: '常住人口添加',
    czrkSee: '常住人口查看',
    czrkIndex: { title: '常住人口列表', bar: 'own' },
  },
  'views/citydata/shiyourenkou/hjrk/': {
    hjrk: '户籍人口',
    hjrkAdd: '户籍人口添加',
    hjrkSee: '户籍人口查看',
    hjrkIndex: { title: '户籍人口列表', bar: 'own' },
  },
  'views/citydata/shiyourenkou/jwry/': {
    jwry: '境外人员',
    jwryAdd: '境外人员新增',
    jwrySee: '境外人员查看',
    jwryIndex: { title: '境外人员列表', bar: 'own' },
  },
  'views/citydata/shiyourenkou/ldrk/': {
    ldry: '流动人口',
    ldryAdd: '流动人口添加',
    ldrySee: '流动人口查看',
    ldryIndex: { title: '流动人口列表', bar: 'own' },
  },
  'views/citydata/shiyourenkou/lsry/': {
    lsry: '留守人员',
    lsryAdd: '留守人员添加',
    lsrySee: '留守人员查看',
    lsryIndex: { title: '留守人员列表', bar: 'own' },
  },
  'views/citydata/shiyourenkou/syrk/': {
    syrkIndex: { title: '实有人口列表', bar: 'own' },
    syrkSee: '实有人口详情',
    syrkEdit: '实有人口修改',
  },
  'views/citydata/sljj/': {
    index: { title: '人口列表', bar: 'own' },
    editDialog: '人口确认',
    addDialog: '人口添加',
  },
  'views/citydata/socialSafetyCtrl/errorReport/': {
    index: { title: '异常报告列表', bar: 'own' },
    reportAdd: '异常报告添加',
    reportSH: '异常报告审核',
    reportEdit: '异常报告修改',
    reportSee: '异常报告查看',
  },
  'views/citydata/socialSafetyCtrl/keypersonlView/': {
    keypersonlView: '重点人员详情',
  },
  'views/citydata/socialSafetyCtrl/workReport/': {
    index: { title: '工作报告查看', bar: 'own' },
    reportAdd: '工作报告添加',
    reportEdit: '工作报告修改',
    reportSee: '工作报告查看',
    reportSH: '工作报告审核',
  },
  'views/citydata/teamcall/': {
    index: '联访呼叫',
  },
  'views/citydata/teshurenqun/aizibry/': {
    aizibry: '艾滋病危险人员',
    aizibryAdd: '艾滋病危险人员新增',
    aizibrySee: '艾滋病危险人员',
    aizibryIndex: { title: '艾滋病危险人员列表', bar: 'own' },
  },
  'views/citydata/teshurenqun/jsbhzry/': {
    jsbhzry: '肇事肇祸严重精神障碍患者',
    jsbhzrySee: '肇事肇祸严重精神障碍患者',
    jsbhzryAdd: '肇事肇祸严重精神障碍患者新增',
    jsbhzryIndex: { title: '肇事肇祸严重精神障碍患者列表', bar: 'own' },
  },
  'views/citydata/teshurenqun/sqjzry/': {
    sqjzry: '社区矫正人员',
    sqjzryAdd: '社区矫正人员新增',
    sqjzrySee: '社区矫正人员',
    sqjzryIndex: { title: '社区矫正人员列表', bar: 'own' },
  },
  'views/citydata/teshurenqun/xdry/': {
    xdry: '吸毒人员',
    xdryAdd: '吸毒人员新增',
    xdrySee: '吸毒人员',
    xdryIndex: { title: '吸毒人员列表', bar: 'own' },
  },
  'views/citydata/teshurenqun/xmsfry/': {
    xmsfry: '刑满释放人员',
    xmsfrySee: '刑满释放人员',
    xmsfryAdd: '刑满释放人员新增',
    xmsfryIndex: { title: '刑满释放人员列表', bar: 'own' },
  },
  'views/citydata/teshurenqun/zdqsnry/': {
    zdqsnry: '重点青少年',
    zdqsnryAdd: '重点青少年新增',
    zdqsnrySee: '重点青少年',
    zdqsnryIndex: { title: '重点青少年列表', bar: 'own' },
  },
  'views/cityservice/bangong/duorenhuiyi/': {
    index: { title: '视频会议', bar: 'own' },
  },
  'views/cityservice/bangong/shipinyuyue/index/': {
    index: '视频预约',
    xinfangIndex: '视频预约',
    publicIndex: '视频预约',
    fayuanIndex: '视频预约',
  },
  'views/cityservice/bangong/shipinyuyue/jiedai/': {
    index: '接待室列表',
    fayuanIndex: '接待室列表',
    rmtjMeetRoom: '人民调解视频会议室',
    publicIndex: { title: '视频会议室', bar: 'own' },
    duogongnengIndex: '接待室列表',
  },
  'views/cityservice/beonduty/': {
    dept: { title: '假期值班看板', bar: 'fades' },
    index: { title: '假期值班分类选择', bar: 'fades' },
    page: '值班列表',
  },
  'views/cityservice/cityproblem/': {
    index: { title: '道路绿化照明问题看板', bar: 'fades' },
    page: '道路绿化照明问题列表',
    seeDialog: '道路绿化照明问题详情',
  },
  'views/cityservice/confident/': {
    view: { title: '知心人名片', bar: 'own' },
  },
  'views/cityservice/emergencies/': {
    dept: { title: '突发事件值班看板', bar: 'fades' },
    seeDialog: '突发事件值班详情',
  },
  'views/cityservice/enterprise/': {
    index: { title: '企业打卡' },
    sign: { title: '企业打卡' },
    see: { title: '打卡详情' },
    signIn: '企业打卡',
    supplement: { title: '信息补充' },
  },
  'views/cityservice/event/common/': {
    eventType: '事件类型',
    eventTypeSelection: '事件类型组件',
    mapLocation: '地图坐标',
    tdt: { title: '地图坐标', button: { text: '确定' } },
  },
  'views/cityservice/event/eventinfo/': {
    index: { bar: 'own' },
    eventPublic: '事件上报',
    textList: '文字列表',
    picList: '图文列表',
  },
  'views/cityservice/event/eventinfo/event-form/': {
    form: '事件详情',
  },
  'views/cityservice/event/eventinfo/event-form/component/': {
    gongyong: '公用组件',
  },
  'views/cityservice/event/eventinfo/eventDailyRecord/': {
    eventDailyRecord: '日常打卡',
  },
  'views/cityservice/event/eventurgent/': {
    'eventurgent-form': '紧急事件',
  },
  'views/cityservice/event/jdbz/': {
    index: '监督保障',
    xcjd: '巡察监督',
  },
  'views/cityservice/event/jdjb/': {
    index: '政法领域监督举报',
  },
  'views/cityservice/event/taskol/': {
    taskolGuize: '活动规则',
  },
  'views/cityservice/gsl/': {
    index: { title: 'Norvik市支持民营经济高质量发展综合服务平台' },
  },
  'views/cityservice/gsl/gslenterpriseinfo/': {
    index: '企业信息绑定',
    applyIndex: '企业信息',
    applyDetails: '企业详情',
  },
  'views/cityservice/gsl/gsllegaladvice/': {
    index: { title: '律师列表', button: { text: '咨询' } },
    see: '法律服务详情',
    add: '法律服务添加',
    mylegaladvice: '我的咨询',
    adviserIndex: '律师详情',
  },
  'views/cityservice/gsl/gslsupplyanddemand/': {
    index: '供需对接',
    see: '供需详情',
    add: '供需发布',
  },
  'views/cityservice/gsl/newgsl/': {
    index: { title: 'Norvik市支持民营经济高质量发展综合服务平台' },
  },
  'views/cityservice/gsl/newgsl/gslcorporatedemands/': {
    index: { title: '企业诉求列表', button: { text: '上报' } },
  },
  'views/cityservice/gsl/newgsl/gslnews/': {
    zcxcindex: '政策宣传',
    flfwindex: '法律服务',
    kjrcindex: '科技人才',
    jmjlindex: '经贸交流',
  },
  'views/cityservice/gsl/newgsl/gslsupplyinfo/': {
    index: '企业介绍及供需信息列表',
    details: '企业介绍及供需信息详情',
    add: '企业介绍及供需信息添加',
  },
  'views/cityservice/heating/cockpit/': {
    index: { title: '供热专项', bar: 'fades' },
  },
  'views/cityservice/heating/questionnaires/': {
    index: { title: '供暖问卷调查', bar: 'own' },
    form: '供暖问卷调查填报',
  },
  'views/cityservice/kqgl/patrolPunch/': {
    index: '巡逻打卡',
    punchHistory: { title: '巡逻打卡历史', bar: 'own' },
    punchHistoryDetail: { title: '巡逻打卡详情', bar: 'own' },
    punchRanking: '巡逻打卡排行榜',
  },
  'views/cityservice/kqgl/signin/': {
    always: { title: '巡逻定位', button: { text: '巡查历史' } },
    alwaysHistory: { title: '巡查历史', bar: 'own' },
    myRecord: { title: '我的巡逻记录', bar: 'own' },
    alwaysMap: '巡逻轨迹',
  },
  'views/cityservice/legalservice/assistance/': {
    index: '法律援助',
    excelIndex: '法律援助表格',
  },
  'views/cityservice/legalservice/assistance/acceptancerange/': {
    index: '法律援助受理范围',
    from: { bar: 'own' },
    specificapplicant: { bar: 'own' },
    uploaddata: { bar: 'own' },
    dataconfirmation: { bar: 'own' },
    finish: { bar: 'own' },
    detail: { bar: 'own' },
  },
  'views/cityservice/legalservice/assistance/myassistance/': {
    thbc: '申请法律援助预约',
    specificapplicant: '特定人员类别选择',
    index: '我的法律援助',
    workIndex: { title: '法律援助', bar: 'own' },
    detail: '我的法律援助详情',
    finish: '审核通过法律援助',
    completion: '已办结法律援助',
  },
  'views/cityservice/legalservice/consule/': {
    iwantconsule: '我要咨询',
    myconsule: '我的咨询',
    detail: '咨询详情',
    mylawconsule: '我的法律咨询',
    publiclawconsule: '公共法律咨询',
    lawconsuledetail: '法律咨询详情',
    businessexpertise: { title: '咨询类别', fixed: true },
  },
  'views/cityservice/legalservice/disputemediation/common/appointment/': {
    detail: '调解详细信息',
    handle: '矛盾处理',
    evaluation: '调解考评',
  },
  'views/cityservice/legalservice/disputemediation/common/bxssd/': {
    index: '百姓说事点',
    detailList: '百姓说事点',
  },
  'views/cityservice/legalservice/disputemediation/common/describe/addpeopleinfo/': {
    addBeiShengQingRen: { title: '添加被申请人', bar: 'own' },
    addShengQingRen: { title: '添加申请人', bar: 'own' },
    addDaiLiRen: { title: '添加代理人', bar: 'own' },
  },
  'views/cityservice/legalservice/disputemediation/common/describe/choosecompany/': {
    chooseCompany: '调解组织查询',
    companyList: { title: '调解组织列表', fixed: true },
  },
  'views/cityservice/legalservice/disputemediation/common/describe/recall/': {
    recall: '用户反馈',
  },
  'views/cityservice/legalservice/disputemediation/people/': {
    index: '申请人民调解',
  },
  'views/cityservice/legalservice/disputemediation/people/appointment/': {
    yuyuelist: '调解记录',
  },
  'views/cityservice/legalservice/disputemediation/people/describe/': {
    describe: '网上申请人民调解',
  },
  'views/cityservice/legalservice/disputemediation/people/mediator/': {
    mediator: { title: '调解员查询', fixed: true },
    mediatorDetail: '调解人员详情',
  },
  'views/cityservice/legalservice/disputemediation/work/': {
    index: '申请人民调解',
  },
  'views/cityservice/legalservice/disputemediation/work/appointment/': {
    yuyuelist: { button: { icon: 'search' } },
    zhipaiyuyue: { title: '指派预约', button: { icon: 'search' } },
  },
  'views/cityservice/legalservice/disputemediation/work/describe/': {
    describe: '网上申请人民调解',
  },
  'views/cityservice/legalservice/disputemediation/work/refuse/': {
    refuse: '拒绝申请',
  },
  'views/cityservice/legalservice/gongzhengfuwu/': {
    index: '公证服务',
    banshizhinan: '公证事项办事指南',
    liuchengtu: '公证事项流程图',
    gongzhengyuyue: '在线预约',
    gongzhengfuwuxq: '公证事项登记信息',
    yuyueshenqing: '公证事项预约申请',
    yuyueshenqingone: '公证事项预约申请',
    yuyueshenqingtwo: '公证事项网上预约申请',
    yuyueshenqingthree: '公证资料上传',
    yuyueshenqingConfirm: '公证资料确认',
    wodegongzheng: { title: '我的公证', button: { icon: 'search' } },
    gongzhengfuwuSubmitState: '申办信息',
  },
  'views/cityservice/legalservice/gongzhengfuwu//': {
    mubanxiazai: '模板下载',
  },
  'views/cityservice/legalservice/lawyer/': {
    index: { title: '律师查询', fixed: true },
    detail: '律师详情',
  },
  'views/cityservice/legalservice/lawyer-reserve/people/': {
    index: '律师预约申请',
    myreserve: '我的预约',
    detail: '预约详情',
  },
  'views/cityservice/legalservice/lawyer-reserve/work/': {
    index: '处理预约',
    detail: '预约详情',
    refuse: '拒绝申请',
  },
  'views/cityservice/livelihood/cockpit/': {
    index: { title: '民生问题大调研大起底', bar: 'fades' },
    dataPage: '民生问题列表',
    dataDetails: '民生问题详情',
    dataInfoList: { title: '数据应用', bar: 'own' },
    lsylwtdaPage: '历史遗留问题档案',
    tzxjzxwtdaPage: '体制性机制性问题',
    lsylwtdaDetails: '历史遗留问题档案',
    tzxjzxwtdaDetails: '体制性机制性问题',
  },
  'views/cityservice/livelihood/hotline/': {
    index: { title: '12345热线民生诉求办理情况', bar: 'fades' },
  },
  'views/cityservice/member/benefits/': {
    index: '专享身份',
    apply: '申请身份',
  },
  'views/cityservice/member/changePhone/': {
    index: '已绑定手机信息',
    bindPhone: { title: '绑定的手机号', bar: 'own' },
    verificationCode: { title: '填写验证码', bar: 'own' },
    success: { title: '结果', bar: 'own' },
  },
  'views/cityservice/member/memberinfo/': {
    findPassword: '找回密码',
    qrcode: { title: '二维码名片', bar: 'own' },
    index: '个人设置',
    password: '密码修改',
  },
  'views/cityservice/member/memberregister/': {
    index: '会员注册',
  },
  'views/cityservice/member/real/': {
    authInfo: '实名认证信息',
    authentication: '实名认证信息',
  },
  'views/cityservice/messageboard/dxmessageboard/': {
    index: { title: '留言板', bar: 'own' },
    add: '留言添加',
    view: '留言查看',
  },
  'views/cityservice/messageboard/dxmessagereply/': {
    index: { title: '留言管理', bar: 'own' },
    add: '留言回复',
    view: '留言查看',
  },
  'views/cityservice/report/': {
    'chart-eventQushi': '事件趋势',
    'chart-eventType': '事件分类统计',
  },
  'views/cityservice/satisfaction/': {
    index: { title: '民生满意度看板', bar: 'fades' },
    dataPage: '12345满意度列表',
  },
  'views/cityservice/socialwork/activityclaim/': {
    index: '活动认领',
    claimDialog: '活动详情',
  },
  'views/cityservice/socialwork/activityrecords/': {
    index: '我的活动',
    seeDialog: '活动详情',
    record: { title: '活动纪实', button: { text: '添加' } },
    recordDetail: '纪实详情',
    recordAdd: '纪实添加',
  },
  'views/cityservice/strawburn/bulletin/': {
    index: { title: '秸秆残茬处置看板', bar: 'fades' },
    page: '秸秆计划烧除列表',
    details: '秸秆计划烧除详情',
  },
  'views/cityservice/strawburn/jhgd/': {
    listPage: { title: '秸秆计划烧除归档列表', bar: 'own' },
    showPage: '完成情况确认',
  },
  'views/cityservice/strawburn/jhsh/': {
    listPage: { title: '烧除计划审核', bar: 'own' },
    showPage: '烧除计划审核',
  },
  'views/cityservice/strawburn/jhtb/': {
    listPage: { title: '烧除计划', bar: 'own' },
    showPage: '烧除计划详情',
    tbPage: '计划填报',
  },
  'views/cityservice/strawburn/sjbq/': {
    listPage: { title: '完成情况', bar: 'own' },
    showPage: '完成情况填报',
  },
  'views/cityservice/wechat/appealreporting/': {
    index: { title: '诉求管理', bar: 'own' },
    detail: { title: '详情', bar: 'own' },
  },
  'views/cityservice/wechat/cockpit/': {
    index: { title: '服务企业九解一协调', bar: 'fades' },
    dataPage: '企业诉求列表',
    dataDetails: '企业诉求详情',
    dateList: { title: '诉求列表', bar: 'own' },
    datePageWx: { title: '无效诉求列表', bar: 'own' },
    dataDetailWx: { title: '无效诉求详情', bar: 'own' },
  },
  'views/civora/demo/': {
    index: { title: '菜单页', bar: 'own' },
    shequ: { title: '我的社区', bar: 'own' },
    weixinyuan: { title: '微心愿', bar: 'own' },
    gendangzou: { title: '永远跟党走', bar: 'own' },
    gongyiyouwo: { title: '公益有我', bar: 'own' },
    gongyifuwu: { title: '公益服务列表', bar: 'own' },
    jifen: { title: '积分', bar: 'own' },
    wuye: '物业信息',
    main: 'Fenwic党建首页',
    tabList: '我的队伍',
    dangzuzhijianjie: '党组织简介',
    dangyuanliebiao: '党员列表',
    dangyuanxinxi: '党员信息',
    huodongList: '活动列表',
    lianmenghuodongList: '联盟活动',
    dangjianlianmeng: '党建联盟',
    gongshanglian: { title: '工商联', bar: 'own' },
  },
  'views/civora/doings/': {
    index: '活动列表',
    seeDialog: '活动详情',
    seeMyDialog: '我的活动详情',
    myIndex: '我的活动',
    enrollIndex: '活动报名列表',
    individual: '个人报名',
    team: '团队报名',
    signIn: { title: '活动签到', button: { text: '签到' } },
    signInRecord: '签到记录',
    signInIndex: { title: '活动签到', button: { text: '签到' } },
    appraise: '活动评价',
    integral: '活动积分',
    record: { title: '活动记录', button: { text: '记录' } },
    recordDetail: '活动记录详情',
    recordAdd: '活动记录添加',
    typeIndex: '活动管理',
  },
  'views/civora/integralExchange/': {
    index: { title: '积分兑换列表', button: { text: '兑换' } },
    exchange: '积分兑换',
  },
  'views/civora/myCommunity/': {
    index: { title: '我的社区', bar: 'own' },
    property: { title: '物业信息', bar: 'own' },
  },
  'views/civora/myFamily/': {
    index: '居民信息',
  },
  'views/civora/myPoints/': {
    index: '我的积分',
  },
  'views/civora/rhzf/': {
    index: { title: '入户走访', bar: 'own' },
    list: { title: '入户走访', bar: 'own' },
    specialFamily: '特殊家庭走访统计',
  },
  'views/civora/sanZhang/': {
    index: "双'三长'详情",
  },
  'views/civora/volunteerHandle/': {
    index: '志愿服务',
    details: '志愿详情',
    myIndex: '我的办理',
    myDetails: '志愿详情',
  },
  'views/civora/wallVolunteer/': {
    index: '志愿服务发布',
    myWishIndex: '我的志愿',
    details: '志愿详情',
    release: '志愿发布',
    evaluate: '志愿评价',
    situation: '志愿情况',
  },
  'views/civora/wallWish/': {
    index: '微心愿发布',
    myWishIndex: '我的心愿',
    details: '心愿详情',
    release: '心愿发布',
    evaluate: '心愿评价',
    situation: '心愿情况',
  },
  'views/civora/wishHandle/': {
    index: '微心愿服务',
    details: '心愿详情',
    myIndex: '我的办理',
    myDetails: '心愿详情',
  },
  'views/common/fxjcReport/': {
    reportSelect: { title: '分析决策', bar: 'own' },
    index: { title: '分析决策', bar: 'own' },
  },
  'views/core/data/info/': {
    index: { title: '数据应用', bar: 'own' },
    indexSee: { title: '数据应用查看', bar: 'own' },
    form: { title: '数据应用编辑', bar: 'own' },
  },
  'views/core/dataMap/': {
    index: { title: '便民信息', bar: 'own', pullDown: true },
    common: { title: '地图列表公共配置', bar: 'own', pullDown: true },
    map: '便民信息',
    dataMap: '便民信息',
  },
  'views/core/dataMenu/': {
    prepage: { title: '前置页', bar: 'own', pullDown: true },
    cardmenu: { title: '前置菜单', bar: 'own', pullDown: true },
    listmenu: { title: '下级菜单', bar: 'own', pullDown: true },
  },
  'views/core/demo/': {
    index: '组件DEMO',
  },
  'views/core/event/components/': {
    newEventTDiTu: { title: '地图坐标', bar: 'own' },
    newEventTDiTuSee: { title: '坐标信息', bar: 'own' },
  },
  'views/core/event/list/eventlist/': {
    index: { title: '事件列表', bar: 'own' },
    notescalation: '不予受理',
  },
  'views/core/event/list/themasses/': {
    index: { title: '我的上报', bar: 'own' },
    evaluate: '评价',
  },
  'views/core/event/page/jishichuli/': {
    'index-norvik': '即时处理',
  },
  'views/core/event/page/qunzhongshangba/': {
    'index-norvik': '群众上报',
  },
  'views/core/event/page/see/': {
    'index-norvik': '事件详情查看',
  },
  'views/core/everydaysign/': {
    index: '每日签到',
  },
  'views/core/homePage/': {
    index: { title: '二级主页', bar: 'own' },
  },
  'views/core/informationdisplay/': {
    index: '信息展示页',
    indexNew: '信息展示页',
  },
  'views/core/knowledge/': {
    index: { title: '知识列表', bar: 'own' },
    'knowledge-view': { title: '知识详情', bar: 'own' },
    'index-drawer': { title: '知识列表抽屉树', bar: 'own' },
  },
  'views/core/knowledge/knowledgebase/': {
    'knowledgebase-treeView': { title: '知识树', button: { text: '分享' } },
  },
  'views/core/ldlxfs/': {
    index: '领导联系方式',
    detail: { bar: 'none' },
  },
  'views/core/meeting/': {
    index: { title: '会议', bar: 'own' },
    detail: '会议详情',
  },
  'views/core/meetingConfig/': {
    index: { title: '会议室列表', bar: 'own' },
  },
  'views/core/messageboard/': {
    index: { title: '我的留言', button: { text: '新增' } },
    addDialog: '新增留言',
    seeDialog: '查看留言',
  },
  'views/core/mycollect/': {
    index: { title: '我的收藏', bar: 'own' },
  },
  'views/core/news/newsRelease/': {
    index: { title: '新闻列表', bar: 'own' },
    indexNoPermission: { title: '新闻列表', bar: 'own' },
    newsNavigate: { title: '新闻详情', button: { text: '分享' } },
    'newsRelease-view': { title: '新闻详情', bar: 'own' },
  },
  'views/core/pomrekAccount/': {
    index: 'Norvik市风险点台账',
    arealist: { title: 'Norvik市风险点台账统计', bar: 'own' },
  },
  'views/core/pushNotice/': {
    preview: '预览',
  },
  'views/core/scan/': {
    index: '扫一扫',
  },
  'views/core/schedule/': {
    scheduleList: '待办事项',
  },
  'views/core/service/servicecomment/': {
    'servicecomment-form': '评论列表',
  },
  'views/core/task/': {
    list: { title: '工作任务', bar: 'own' },
    view: '任务详情',
    add: '新建任务',
  },
  'views/core/tzgltzjs/': {
    index: { title: '通知记录', bar: 'own' },
    'tzgltzjs-view': '通知详情',
  },
  'views/core/tzgltzjs/rwpf/': {
    'rwpf-view': '任务派发详情',
  },
  'views/core/tzgltzjs/tzglMy/': {
    index: { title: '通知公告', button: { icon: 'filter-o' } },
    'release-button': '通知发布',
    tzdetail: '通知公告',
  },
  'views/core/tzgltzjs/tzglRelease/': {
    index: { title: '通知公告', button: { icon: 'filter-o' } },
    'tzglRelease-view': '通知查看',
  },
  'views/core/workflow/workflowList/': {
    myStartList: { title: '我发起的', bar: 'own' },
    workflowDb: { title: '我的待办', bar: 'own' },
    workflowJb: { title: '我办理的', bar: 'own' },
  },
  'views/core/workflow/workflowYwCopyInfo/': {
    index: { title: '抄送列表', bar: 'own' },
  },
  'views/core/workflow/workflowYwMain/': {
    workflowApply: { bar: 'own' },
    workflowModel: { title: '规范用语', bar: 'own' },
    workflowDelay: '流程延时',
  },
  'views/core/workLog/': {
    index: { title: '工作日志', button: { text: '添加' } },
    addWorkLog: { title: '工作日志添加', button: { text: '复制上一条' } },
    seeWorkLog: '工作日志查看',
  },
  'views/halvet/': {
    tanchuang: '弹窗',
  },
  'views/halvet/epidemic/': {
    list: { title: '重点人员统计搜索', bar: 'own' },
    personnelList: { title: '重点人员统计列表', bar: 'own' },
    personnelView: { title: '重点人员详情', bar: 'own' },
    personnelCount: '社区重点人员统计',
    add: '添加',
  },
  'views/halvet/epidemic/dxnucleicacidmain/': {
    index: '核酸排查',
    indexList: { title: '核酸排查更多', bar: 'own' },
  },
  'views/halvet/epidemic/hesuanpaicha/': {
    hspcListSee: { title: '核酸排查-列表详情页面', bar: 'own' },
    hspcPeopleDetail: '人员详情',
  },
  'views/halvet/grid/': {
    buildingList: '网格详情',
    buildingListDetail: '小区详情',
    houseList: '房屋列表',
    familyList: '家庭列表',
    gridList: { title: '表格列表', bar: 'own' },
  },
  'views/halvet/peopleTransfer/': {
    index: '人员信息',
    jkjcIndex: '健康监测',
  },
  'views/halvet/peopleTransfer/tabPage/': {
    jkjc: '健康监测',
  },
  'views/halvet/school/': {
    schoolIndex: { title: '学校列表', bar: 'own' },
    schoolAdd: '学校添加',
    schoolEdit: '学校修改',
    schoolView: '学校查看',
  },
  'views/xinyong/': {
    index: { bar: 'own' },
    view: { bar: 'own' },
    lvyue: { bar: 'own' },
  },
} as const satisfies Record<string, Record<string, string | PageSettings>>

type Folders = typeof folders

/** The path of a page: one that isn't in the table is an error of the type check. */
export type PagePath = { [Folder in keyof Folders]: `${Folder}${keyof Folders[Folder] & string}` }[keyof Folders]
/** The pages that lie right in a folder: `PageIn<'views/halvet/school/'>`. */
export type PageIn<Folder extends keyof Folders> = keyof Folders[Folder] & string
/** A page with what it is given: `views/core/homePage/index?id=2`. */
export type PageAddress = PagePath | `${PagePath}?${string}`

/** As the stack takes it. */
export type PageUrl = PageAddress | `/${PageAddress}`

/** A path that comes from data, such as a menu or a scanned code: the page table knows it, or the page says it's missing. */
export const pageFromData = (path = '') => path as PageAddress

export const pageTable = new Map<string, PageSettings>(
  Object.entries<Record<string, string | PageSettings>>(folders).flatMap(([folder, pages]) =>
    Object.entries(pages).map(([name, settings]) => [
      folder + name,
      typeof settings === 'string' ? { title: settings } : settings,
    ]),
  ),
)
