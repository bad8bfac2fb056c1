/**
 * The sample city: districts, their streets and towns, and the communities of each.
 * Departments and administrative divisions are both made from it.
 */
export const province = '内蒙古自治区'
export const city = '澜川市'

export const places: Record<string, Record<string, string[]>> = {
  湖滨区: {
    柳荫街道: ['杨柳社区', '荷塘社区', '春晖社区', '晨光社区'],
    望湖街道: ['望湖社区', '渔港社区', '碧波社区'],
    书院街道: ['书院社区', '文昌社区', '槐树社区', '崇德社区'],
  },
  东岭区: {
    梅岭街道: ['梅岭社区', '松涛社区', '清泉社区'],
    站前街道: ['站前社区', '铁路社区', '新华社区'],
    云台街道: ['云台社区', '长乐社区'],
  },
  青禾县: {
    青禾镇: ['南街社区', '北街社区', '东风村'],
    石桥镇: ['石桥村', '大湾村', '杏花村', '上河村'],
    白杨乡: ['白杨村', '沙河村'],
  },
}

/** Offices of the city that are no place to live in: the department pickers leave them out. */
export const offices: Record<string, string[]> = {
  澜川市公安局: ['柳荫派出所', '望湖派出所', '梅岭派出所', '青禾派出所'],
  澜川市司法局: ['法律援助中心', '公证处', '人民调解指导中心'],
  澜川市城市管理局: ['市政设施科', '园林绿化科'],
  澜川市工商业联合会: [],
  澜川市网格化服务中心: ['指挥调度科'],
}
