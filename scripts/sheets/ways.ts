/*
 * Holds a fixed table of pages, each with its query, the account that opens it and, where needed,
 * the page to start from and the taps that follow. The sheets look an entry up by its path without
 * the query, and it then takes the place of what exploring noted for that path. So two entries
 * with one path can't both count: the later one wins. An entry adds no page by itself, since its
 * path must also be in the kept list, which the page table fills up. The constants and the helper
 * at the top only build the strings of the table, once, when the module loads.
 */
import type { Found } from './explore.ts'

/**
 * No slash in front: the pictures wait until the address's hash equals `#/` followed by the path,
 * so a prefix of `/views/...` would never match and each wait would run to its end.
 */
const city = 'views/cityservice'
/**
 * The event form needs this prefix twice, for its own path and for the page it is reached from.
 * Both have to stay in step, as either path counts as having arrived.
 */
const events = `${city}/event`
/**
 * Everything below this prefix is opened as `neighbour`, an account that isn't among those that
 * explore the app. What exploring finds here was therefore seen by somebody else, and these
 * entries replace it.
 */
const federation = `${city}/gsl`
/**
 * Not opened itself: it is only the stem of the three prefixes that follow, so a change here moves
 * all their pages at once.
 */
const law = `${city}/legalservice`
/**
 * Four of the five pages below this prefix get the same application in their query; `finish` is
 * opened without one.
 */
const aid = `${law}/assistance/acceptancerange`
const dispute = `${law}/disputemediation`
/**
 * Used for the steps as well as for the page that holds them, which is why `step` takes just the
 * last part of a path.
 */
const notary = `${law}/gongzhengfuwu`

/** An application for legal aid on its way from page to page. */
const wages = {
  name: '林晓雯',
  idcard: '153002197203030040',
  tel: '13800000002',
  subsidyType: 1,
  isSpecificapplicant: 1,
  specificapplicantType: '农民工请求支付劳动报酬或者请求工伤赔偿的',
  attachments: JSON.stringify([
    { url: '/admin/sys-file/sample/law.jpg', originName: '工资欠条.jpg', fileSize: 48_000 },
  ]),
}
/**
 * Encoding keeps the quotes, braces and Chinese text of the JSON inside one query value:
 * `{"name":` becomes `%7B%22name%22%3A`. The attachments are a JSON string within that JSON, so
 * they are still text after the first parsing and need a second one.
 */
const data = `data=${encodeURIComponent(JSON.stringify(wages))}`

/** The appointment at the notary's is one page whose steps are pages, too. */
const steps = ['下一步', '出生公证', '下一步', '下一步', '下一步', '下载', '下一步', '下一步']
/**
 * `count` says how many taps, from the first on, lead to the step: 2 gives 下一步 and then 出生公证, 8
 * gives the whole list. A label put in or taken out shifts every count that reaches beyond it. The
 * page in `within` is what gets opened, while `url` names the picture and is the other path that
 * counts as arrived. A label that isn't on the screen is passed over without an error, and the
 * picture then shows an earlier step under this name.
 */
const step = (name: string, count: number): Found => ({
  url: `${notary}/${name}`,
  as: 'resident',
  within: `${notary}/yuyueshenqing?id=4&applyState=5`,
  taps: steps.slice(0, count),
})

/**
 * Only the value is encoded here; the entry that uses it writes `item=` itself, unlike `data`,
 * which brings its own name. Inside the JSON the ids stay numbers, whereas an `id=1` in a query
 * arrives as text.
 */
const report = encodeURIComponent(
  JSON.stringify({ id: 1, peopleId: 1, peopleName: '魏长河', createUserName: '陈建国', statusText: '电话关机。' }),
)

/**
 * Pages that tapping about doesn't come to, or not with a record: how somebody opens them in the sample city. Sorted by
 * path.
 */
export const ways: Found[] = [
  { url: 'pages/msg/index', as: 'worker' },
  { url: 'views/admin/about/feedbackDetails?id=2', as: 'resident' },
  { url: 'views/admin/about/history', as: 'resident' },
  { url: 'views/admin/pdfviewer/index?filePath=/admin/sys-file/velmora/yuanzhushenqing.docx', as: 'resident' },
  { url: 'views/citydata/family/familySee?id=1', as: 'worker' },
  { url: 'views/citydata/jdrh/transferdw/editDialog?id=1', as: 'police' },
  { url: 'views/citydata/shiyourenkou/czrk/czrk?idcard=153002194801099853', as: 'worker' },
  { url: 'views/citydata/shiyourenkou/hjrk/hjrk?idcard=153002194801099853', as: 'worker' },
  { url: 'views/citydata/shiyourenkou/jwry/jwry?idcard=M70412265', as: 'worker' },
  { url: 'views/citydata/shiyourenkou/ldrk/ldry?idcard=153002199303179773', as: 'worker' },
  { url: 'views/citydata/shiyourenkou/lsry/lsry?idcard=153002201610109839', as: 'worker' },
  { url: 'views/citydata/shiyourenkou/syrk/syrkEdit?idCard=153002194801099853', as: 'worker' },
  { url: 'views/citydata/shiyourenkou/syrk/syrkSee?idCard=153002194801099853', as: 'worker' },
  { url: `views/citydata/socialSafetyCtrl/errorReport/reportEdit?item=${report}`, as: 'worker' },
  { url: 'views/citydata/socialSafetyCtrl/errorReport/reportSH?id=2&flag=%E8%AF%84%E5%AE%A1', as: 'director' },
  { url: 'views/citydata/socialSafetyCtrl/errorReport/reportSee?id=3&peopleId=3', as: 'worker' },
  { url: 'views/citydata/socialSafetyCtrl/workReport/reportEdit?id=1', as: 'worker' },
  { url: 'views/citydata/socialSafetyCtrl/workReport/reportSH?id=1', as: 'director' },
  { url: 'views/citydata/socialSafetyCtrl/workReport/reportSee?id=2', as: 'worker' },
  { url: 'views/citydata/teshurenqun/aizibry/aizibry?idcard=153002198307309470', as: 'official' },
  { url: 'views/citydata/teshurenqun/jsbhzry/jsbhzry?idcard=153002196903279598', as: 'official' },
  { url: 'views/citydata/teshurenqun/sqjzry/sqjzry?idcard=153002199012019710', as: 'official' },
  { url: 'views/citydata/teshurenqun/xdry/xdry?idcard=153002198604119411', as: 'official' },
  { url: 'views/citydata/teshurenqun/xmsfry/xmsfry?idcard=153002197506069655', as: 'official' },
  { url: 'views/citydata/teshurenqun/zdqsnry/zdqsnry?idcard=153002201008199536', as: 'official' },
  { url: `${city}/bangong/shipinyuyue/jiedai/publicIndex?code=10713&name=网格法官接待中心`, as: 'worker' },
  { url: `${city}/enterprise/see?id=4`, as: 'official' },
  {
    url: `${city}/enterprise/signIn?fixedLng=121.0085&fixedLat=43.0042&fixedName=澜川市湖滨区兴业路34号`,
    as: 'official',
  },
  { url: `${events}/common/tdt?longitude=120.9739&latitude=43.0194`, as: 'resident' },
  {
    url: `${events}/eventinfo/event-form/form`,
    as: 'resident',
    within: `${events}/eventinfo/index`,
    taps: ['市政设施'],
  },
  { url: `${events}/eventinfo/index`, as: 'resident' },
  { url: `${federation}/gslenterpriseinfo/index`, as: 'neighbour' },
  { url: `${federation}/gsllegaladvice/add?entName=荷塘人家餐饮有限公司`, as: 'neighbour' },
  { url: `${federation}/gsllegaladvice/adviserIndex?id=1`, as: 'neighbour' },
  { url: `${federation}/gsllegaladvice/mylegaladvice`, as: 'neighbour' },
  { url: `${federation}/gsllegaladvice/see?id=1`, as: 'neighbour' },
  { url: `${federation}/gslsupplyanddemand/see?id=2`, as: 'neighbour' },
  { url: `${federation}/index`, as: 'neighbour' },
  { url: `${federation}/newgsl/gslcorporatedemands/index`, as: 'neighbour' },
  { url: `${federation}/newgsl/gslsupplyinfo/details?id=3`, as: 'neighbour' },
  { url: `${city}/heating/questionnaires/form`, as: 'director' },
  { url: `${city}/kqgl/patrolPunch/index`, as: 'worker' },
  { url: `${city}/kqgl/patrolPunch/punchHistory`, as: 'worker' },
  { url: `${city}/kqgl/patrolPunch/punchHistoryDetail?punchId=5`, as: 'worker' },
  { url: `${city}/kqgl/patrolPunch/punchRanking?addressId=1`, as: 'worker' },
  { url: `${city}/kqgl/signin/alwaysHistory`, as: 'worker' },
  { url: `${city}/kqgl/signin/alwaysMap?groupId=1`, as: 'worker' },
  { url: `${aid}/dataconfirmation?${data}`, as: 'resident' },
  { url: `${aid}/finish`, as: 'resident' },
  { url: `${aid}/from?${data}`, as: 'resident' },
  { url: `${aid}/specificapplicant?${data}`, as: 'resident' },
  { url: `${aid}/uploaddata?${data}`, as: 'resident' },
  { url: `${dispute}/common/appointment/evaluation?id=2`, as: 'director' },
  { url: `${dispute}/common/appointment/handle?id=3`, as: 'mediator' },
  { url: `${dispute}/common/bxssd/detailList?typeCode=bxssd&deptIds=31`, as: 'resident' },
  { url: `${dispute}/common/bxssd/index`, as: 'resident' },
  { url: `${dispute}/common/describe/addpeopleinfo/addDaiLiRen`, as: 'resident' },
  { url: `${dispute}/common/describe/choosecompany/chooseCompany?search=true&viewMode=true`, as: 'resident' },
  { url: `${dispute}/common/describe/choosecompany/companyList?type=2&viewMode=true`, as: 'resident' },
  { url: `${dispute}/common/describe/recall/recall?isPeoplePage=true&id=2`, as: 'resident', taps: ['调解不成功'] },
  { url: `${dispute}/people/appointment/yuyuelist?ispeople=true`, as: 'resident' },
  { url: `${dispute}/people/mediator/mediatorDetail?id=1&navigateCode=mediatorDetail`, as: 'resident' },
  step('/mubanxiazai', 5),
  step('banshizhinan', 2),
  { url: `${notary}/gongzhengyuyue`, as: 'resident', taps: ['确定'] },
  step('liuchengtu', 3),
  { url: `${notary}/yuyueshenqing?id=-1&applyState=3`, as: 'resident', taps: ['确定'] },
  step('yuyueshenqingConfirm', 8),
  step('yuyueshenqingone', 1),
  step('yuyueshenqingthree', 7),
  step('yuyueshenqingtwo', 4),
  { url: `${city}/livelihood/cockpit/dataInfoList?code=xfss_sb`, as: 'worker' },
  { url: `${city}/livelihood/cockpit/lsylwtdaDetails?id=1`, as: 'admin' },
  { url: `${city}/livelihood/cockpit/tzxjzxwtdaDetails?id=1`, as: 'admin' },
  { url: `${city}/member/changePhone/verificationCode?phone=13911112222`, as: 'worker' },
  { url: `${city}/member/real/authentication`, as: 'newcomer' },
  { url: `${city}/messageboard/dxmessageboard/view?id=3`, as: 'resident' },
  { url: `${city}/messageboard/dxmessagereply/view?id=3`, as: 'director' },
  { url: `${city}/socialwork/activityrecords/record?id=5&name=独居老人体检陪同`, as: 'worker' },
  { url: `${city}/socialwork/activityrecords/recordDetail?id=1`, as: 'worker' },
  { url: `${city}/strawburn/bulletin/details?id=4`, as: 'official' },
  { url: `${city}/wechat/cockpit/dataDetailWx?id=1`, as: 'official' },
  { url: 'views/civora/doings/record?id=5', as: 'resident' },
  { url: 'views/civora/doings/recordDetail?id=1', as: 'resident' },
  { url: 'views/civora/doings/signInIndex?id=5', as: 'resident' },
  { url: 'views/civora/doings/signInRecord?id=5', as: 'resident' },
  { url: 'views/civora/myCommunity/index?categoryId=14', as: 'resident' },
  { url: 'views/civora/myCommunity/property', as: 'resident' },
  { url: 'views/civora/myPoints/index', as: 'resident' },
  { url: 'views/civora/wallVolunteer/evaluate?id=11', as: 'neighbour' },
  { url: 'views/civora/wallVolunteer/situation?id=11', as: 'neighbour' },
  { url: 'views/civora/wallWish/evaluate?id=8', as: 'resident' },
  { url: 'views/civora/wallWish/situation?id=8', as: 'resident' },
  { url: 'views/civora/wishHandle/myDetails?id=6', as: 'neighbour' },
  { url: 'views/civora/wishHandle/myIndex', as: 'neighbour' },
  { url: 'views/halvet/epidemic/personnelView?id=1', as: 'official' },
  { url: 'views/halvet/peopleTransfer/index?id=6', as: 'worker' },
  { url: 'views/xinyong/view', as: 'director' },
]
