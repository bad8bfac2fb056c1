import type { ServicePhone } from '../../../src/api/cityservice/appfuwudianhuaconfig'
import type { ReceptionRoom } from '../../../src/components/meeting/rooms'

/** Found by channel and the key of the dictionary `yuyuedianhua`. */
export const phones: ServicePhone[] = [
  {
    channel: 1,
    page: 'court',
    displayDepartment: '澜川市人民法院网格法官接待中心',
    tel: '04758231801',
    displayTel: '0475-8231801',
    remark: '工作日 9:00-11:30，14:30-17:00',
  },
  {
    channel: 2,
    page: 'petitions',
    displayDepartment: '澜川市信访局接待科',
    tel: '04758231802',
    displayTel: '0475-8231802',
    remark: '每周三上午有市领导视频接访',
  },
]

/** The rooms behind each reception, by its code. */
export const receptions: Record<string, { title: string; rooms: ReceptionRoom[] }> = {
  法院预约: {
    title: '法院视频接待室',
    rooms: [
      { roomId: 10713, name: '网格法官接待中心', tel: '0475-8231801' },
      { roomId: 10858, name: '民商事诉前化解工作室', remark: '请先电话预约', password: 'k7305926' },
      { roomId: 10859, name: '行政争议协调化解工作室', remark: '请先电话预约', password: 'k7305926' },
      { roomId: 10860, name: '工会工商联诉前调解工作室老兵调解室', remark: '请先电话预约', password: 'k7305926' },
    ],
  },
  信访预约: {
    title: '信访视频接待室',
    rooms: [
      { roomId: 10480, name: '视频接访会议室01' },
      { roomId: 10482, name: '视频接访会议室02' },
    ],
  },
  金牌调解员: {
    title: '调解员视频接待室',
    rooms: [{ roomId: 10885, name: '金牌调解员视频接待室', remark: '矛盾纠纷调解', tel: '0475-8231803' }],
  },
  Harlen律师: {
    title: '律师视频接待室',
    rooms: [{ roomId: 10886, name: 'Harlen律师视频接待室', remark: '免费法律咨询', tel: '0475-8231804' }],
  },
  Tobrin心理咨询师: {
    title: '心理咨询视频接待室',
    rooms: [{ roomId: 10887, name: 'Tobrin心理咨询师视频接待室', remark: '心理咨询服务', tel: '0475-8231805' }],
  },
  警地融合服务团队: {
    title: '警地融合服务团队视频接待室',
    rooms: [{ roomId: 10956, name: '警地融合服务团队工作室', remark: '受理群众涉警服务需求', tel: '0475-8231806' }],
  },
}
