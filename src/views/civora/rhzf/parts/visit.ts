import type { HomeVisit } from '@/api/citydata/dxrhzfrecord'
import { dict, files, longText, mapPoint, must } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import { readList } from '@/utils/readJson'
import type { SysFile } from '@/utils/uploadFile'
import metMembers from './metMembers.vue'

/**
 * A family may change while a visit is written down: the form knows who was met by their ids, joined by ",". `files` are
 * the attachments as forms have them.
 */
export type VisitForm = HomeVisit & { met?: string; files?: string }

export interface Member {
  id: number | string
  fullName: string
  tel: string
  idcard: string
}

export const visitRows: FormLine<VisitForm>[] = [
  longText('走访地址', 'zoufangAddress', must, { maxlength: 1000, autoHeight: true, placeholder: '请输入走访地址' }),
  mapPoint('描点地址', ['address', 'jingDu', 'weiDu'], { inputs: { wait: 3000 } }),
  dict('走访分类', 'zoufangType', 'zoufangfenlei', must),
  {
    label: '家庭成员',
    prop: 'met',
    control: metMembers,
    when: ({ familyInfo }) => familyInfo,
    inputs: ({ familyInfo }) => ({ members: familyInfo }),
  },
  longText('走访内容', 'zoufangContent', must, { maxlength: 1000, placeholder: '字数1000字以内' }),
  files('附件', 'files'),
]

interface Attachment {
  label?: string
  value: string
  fileType?: string | number
}

/** Visits name their files in words of their own, and people by their places in the list of members. */
export function toForm(visit: HomeVisit): VisitForm {
  const attachments = readList<Attachment>(visit.fuJian)
  const records = attachments.map(({ label, value, fileType }) => ({ url: value, originName: label, fileType }))
  const places = String(visit.familyInfoIndex ?? '').split(',')
  const met = readList<Member>(visit.familyInfo).filter((_, place) => places.includes(String(place)))
  return { ...visit, files: JSON.stringify(records), met: met.map(({ id }) => id).join() }
}

/** What nobody has changed stays as it is stored, to the letter: only so does it not count as this user's. */
export function toRecord({ met = '', files = '', ...visit }: VisitForm): HomeVisit {
  const opened = toForm(visit)
  const attachments = readList<SysFile>(files).map(({ originName: label, url: value, fileType }) => ({
    label,
    value,
    fileType,
  }))
  const ids = met.split(',')
  const places = readList<Member>(visit.familyInfo).flatMap(({ id }, place) => (ids.includes(String(id)) ? place : []))
  const { fuJian, familyInfoIndex = -1 } = visit
  return {
    ...visit,
    fuJian: files === opened.files ? fuJian : attachments.length ? JSON.stringify(attachments) : '',
    familyInfoIndex: met === opened.met ? familyInfoIndex : places.join() || -1,
  }
}
