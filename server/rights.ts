/**
 * What the people of each circle may do with the records of others, by the first two names of a call's address. The
 * widest comes last. What only gives people their own isn't named here.
 */
const list = `
read: nobody, add: city, change: nobody
    citydata/dxrhzfrecord cityservice/enterprisesign cityservice/kqalways core/tzglnotice
read: nobody, add: staff, change: nobody
    cityservice/eventrecord core/hstconferenceroom
read: nobody, add: users, change: nobody
    citydata/dxjdrhserviceinfo citydata/dxqingbaoinfo cityservice/legalservicedisputemediation
    cityservice/legalservicenotarization cityservice/legalservicereserve civora/dxdoingstyenroll
    civora/dxdoingstynotes civora/dxdoingstysign core/mobileclient core/servicecollect
    core/servicefavorites core/tymessageboardmain
read: nobody, add: everyone, change: nobody
    admin/log code
read: nobody, add: lawyer, change: lawyer
    cityservice/legalserviceconsulereply
read: admin, add: users, change: nobody
    citydata/dxwwkeypersonnel xinyong/dxaction
read: admin, add: admin, change: admin
    core/mobileversion core/qrcoderecord
read: admin, add: users, change: admin
    core/mobilenotice core/servicefeedback
read: official, add: users, change: nobody
    cityservice/gslenterpriseaudit cityservice/gsllegaladvice
read: city, add: nobody, change: nobody
    citydata/dxBaseCzrkController citydata/dxbaseentitymain citydata/dxbasegrid citydata/dxbasepeople
    citydata/dxbasepeoplerelation citydata/dxjcfeigongyoupeople citydata/dxjdrhxfjg citydata/dxwwlog
    cityservice/cityproblemreporting cityservice/heatingcompany cityservice/holidayduty
    cityservice/holidayemergencies cityservice/holidaytype cityservice/kqpatroladdress cityservice/kqpatrolspot
    cityservice/livelihoodhotlinedissatisfied cityservice/livelihoodprobleminfo
    cityservice/livelihoodproblemmswtptlsylwtda cityservice/livelihoodproblemmswtpttzxjzxwtda
    cityservice/socialworkhdmanage cityservice/socialworkhdrecord cityservice/strawburnprohibitperiod
    cityservice/strawburnvillageledger civora/dxbaseintegralexchange control/dxcontrolpersonnel
    core/communicationmanagement core/workflowywstream epidemiccontrol/dxcarregister2
    epidemiccontrol/dxhospitalfacilities2 epidemiccontrol/dxnucleicacidmain epidemiccontrol/dxquarantinekfacilities2 epidemiccontrol/dxtransportdriver
read: city, add: admin, change: nobody
    cityservice/dxwechatquestionco
read: city, add: worker, change: nobody
    cityservice/socialworkhdclaim
read: city, add: city, change: nobody
    civora/dxbaseintegraldetailed control/dxcomonitor control/dxcontrolsojourn control/dxcontrolstate
    control/dxcontrolwork control/dxcoowner
read: city, add: staff, change: nobody
    cityservice/eventinfo core/dxtask
read: city, add: users, change: nobody
    cityservice/memberbenefitsapply core/serverformrecord core/workflowywmain
read: city, add: city, change: official
    cityservice/strawburnywmain
read: city, add: nobody, change: city
    citydata/dxhvaizibingrenyuan citydata/dxhvjiaozhengrenyuan citydata/dxhvjingwairenyuan
    citydata/dxhvliudongrenkou citydata/dxhvliushourenyuan citydata/dxhvqingshaonian citydata/dxhvxidurenyuan
    citydata/dxhvxingmanshifangrenyuan citydata/dxhvyanzhongjingshenbing epidemiccontrol/dxnucleicacidpersonnel
read: city, add: worker, change: city
    citydata/dxbasepeoplecheck
read: city, add: city, change: city
    citydata/dxbasefamily citydata/dxjcfeigongyouzhijj citydata/dxjcfeigongyouzhish citydata/dxjdrhdwgl
    citydata/dxwwerrorreport citydata/dxwwworklog cityservice/heatingquestionnaires halvet/dxhvxuexiao
read: city, add: users, change: city
    cityservice/dxmessageboard core/workeventinfo
read: lawyer, add: users, change: lawyer
    cityservice/legalserviceassistance
read: mediator, add: nobody, change: nobody
    cityservice/legalservicedisputeapplicat
read: mediator and official, add: nobody, change: nobody
    core/imfriends
read: staff, add: nobody, change: nobody
    admin/user
read: neighbour and official, add: official, change: nobody
    cityservice/gsladvicereply
read: resident and worker and official and admin, add: nobody, change: nobody
    cityservice/dxmessagereply
read: resident and mediator, add: nobody, change: nobody
    cityservice/legalservicedisputeagent
read: resident and neighbour and mediator, add: nobody, change: nobody
    cityservice/legalservicedisputerespondent
read: resident, add: nobody, change: nobody
    cityservice/legalservicenotarizationnotes
read: users, add: nobody, change: nobody
    citydata/dxbasegriduser citydata/dxhvqunfangduiwu citydata/dxhvqunfangzuzhi citydata/dxwwbaobaodengji
    cityservice/gslenterpriseinfo cityservice/gsllawyermanage civora/dxdoingstymain civora/dxdoingstytype
    core/workflowywmodel
read: users, add: users, change: nobody
    cityservice/gslsupplydemand cityservice/gslsupplyinfo cityservice/legalserviceconsule
read: users, add: city, change: city
    core/dataappinfo
read: users, add: users, change: city
    core/servicecomment
read: everyone, add: nobody, change: nobody
    citydata/dxcsjcsjjcxx cityservice/appfuwudianhuaconfig cityservice/eventtype
    cityservice/legalservicedisputemediator cityservice/legalservicedisputeorganization
    cityservice/legalservicelawyer cityservice/legalservicenotarizationmatter core/dataappconfig core/serverform
read: users, add: users, change: users
    civora/dxwishbusiness
read: everyone, add: admin, change: admin
    core/dataappmenu core/informationdisplay core/informationtop core/knowledgebase core/knowledgecategory
    core/tymessageboardtype core/tzglcategory core/workeventtype
read: everyone, add: nobody, change: everyone
    core/newsarticle
`

export const rights = Object.fromEntries(
  list
    .trim()
    .split(/\n(?=\S)/)
    .map((group) => {
      const [who = '', ...lines] = group.split('\n')
      return [who, lines.join(' ').trim().split(/\s+/)]
    }),
)
