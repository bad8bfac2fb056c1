/*
 * Describes a fire safety unit to the shared form: its rows, the grades to choose from, the
 * request for one record and the button that stores it. Several rows fill more than their own
 * field: picking a point or an officer writes the related values into the same unit.
 */
import { userApi } from '@/api/admin/user'
import { type FireSafetyUnit, fireUnitApi } from '@/api/citydata/dxjdrhdwgl'
import { anyPhone, choice, dict, files, must, options, photos, text } from '@/components/form/rowKinds'
import type { FormLine, FormRow } from '@/components/form/rows'
import type { PageButton } from '@/components/page/press'
import type { MapPoint } from '@/utils/mapPoint'
import { dataOf } from '@/utils/request'
import type { ApiResponse } from '@/utils/request'

type Unit = FireSafetyUnit

/**
 * A grade's name is also its stored value: the form row gets '二级' mapped to '二级', and
 * `gradeChoices` the same pair as an object.
 */
const grades = ['二级', '三级', '一般']
export const gradeChoices = grades.map((name) => ({ name, value: name }))

const officers = async () =>
  dataOf(await userApi.getUniAllUserByRoleCode({ roleCode: 'ROLE_JDRH_SQMJ', scopeCode: 'policeLocalFusion' }))
/**
 * Taken from the reply of `officers`, so it follows the API's type.
 */
type Officer = Awaited<ReturnType<typeof officers>>[number]

/** Also offices that nobody lives in. */
const office = (label: string, prop: 'belongDeptId' | 'deptId'): FormRow<Unit> => ({
  label,
  prop,
  required: true,
  control: 'vBuMenDataScope',
  dataScope: 'default',
})

export const rows: FormLine<Unit>[] = [
  text('单位名称', 'unitMc', must),
  dict('单位类型', 'unitType', 'jdrh_unit_type', must),
  text('单位地址', 'locationaddress', must, {
    control: 'vMapPoint',
    // Passes the stored coordinates to the map control along with the address.
    inputs: ({ longitude, latitude }) => ({ longitude, latitude }),
    on: (unit) => ({
      // Address and coordinates are written together, so the text and the point can't drift apart.
      // The hand-over to the fire brigade later packs these three fields into one.
      change: ({ address, lng, lat }: MapPoint) =>
        Object.assign(unit, { locationaddress: address, longitude: lng, latitude: lat }),
    }),
  }),
  text('管辖民警', 'policeUserName', { when: (_, viewing) => viewing }),
  choice('管辖民警', 'policeUserId', officers, must, {
    // Two rows share this label, and exactly one applies: viewing shows the stored name, editing
    // offers the officers by id.
    when: (_, viewing) => !viewing,
    inputs: { id: 'userId', names: 'nickname' },
    // Choosing an officer also copies the name, which the viewing row reads, and the telephone,
    // which has its own row below.
    on: (unit) => ({
      getInfo: ({ nickname, phone }: Officer) => Object.assign(unit, { policeUserName: nickname, policeTel: phone }),
    }),
  }),
  anyPhone('管辖民警电话', 'policeTel', must),
  office('所属社区/村', 'belongDeptId'),
  office('所属辖区派出所', 'deptId'),
  text('网格员', 'gridmanName', must),
  anyPhone('网格员电话', 'gridmanTel', must),
  choice('消防等级', 'xfGrade', options(Object.fromEntries(grades.map((name) => [name, name]))), must),
  text('建筑面积（平方米）', 'floorSpace', { control: 'vNumberBox', min: 0, max: 99999 }),
  text('负责人姓名', 'headXm'),
  anyPhone('联系电话', 'tel'),
  photos('单位图片', 'photo', { inputs: { type: 'image', count: 3, division: ',' } }),
  files('单位附件', 'file'),
]

export const load = ({ id = '' }) => fireUnitApi.getObj(id)

/** The button that stores a unit, as a new one or changed. */
export const saves = (
  verb: '保存' | '修改',
  call: (unit: Unit, before: Unit) => Promise<ApiResponse>,
): PageButton<Unit> => ({
  text: `${verb}信息`,
  ask: `是否确认${verb}单位信息?`,
  call,
  done: `单位信息${verb}成功!`,
  pause: 2000,
})
