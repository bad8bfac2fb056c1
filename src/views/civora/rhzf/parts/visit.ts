import type { HomeVisit } from '@/api/citydata/dxrhzfrecord'
import { dict, files, longText, mapPoint, must } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import { readList } from '@/utils/readJson'
import type { SysFile } from '@/utils/uploadFile'
import metMembers from './metMembers.vue'

export const visitRows: FormLine<HomeVisit>[] = [
  longText('走访地址', 'zoufangAddress', must, { maxlength: 1000, autoHeight: true, placeholder: '请输入走访地址' }),
  mapPoint('描点地址', ['address', 'jingDu', 'weiDu'], { inputs: { wait: 3000 } }),
  dict('走访分类', 'zoufangType', 'zoufangfenlei', must),
  {
    label: '家庭成员',
    prop: 'familyInfoIndex',
    control: metMembers,
    when: ({ familyInfo }) => familyInfo,
    inputs: ({ familyInfo }) => ({ members: familyInfo }),
  },
  longText('走访内容', 'zoufangContent', must, { maxlength: 1000, placeholder: '字数1000字以内' }),
  files('附件', 'fuJian'),
]

interface Attachment {
  label?: string
  value: string
  fileType?: string | number
}

/** Visits name their files in words of their own; fields know them as the file store does. */
export function toForm(visit: HomeVisit): HomeVisit {
  const attachments = readList<Attachment>(visit.fuJian)
  const records = attachments.map(({ label, value, fileType }) => ({ url: value, originName: label, fileType }))
  return { ...visit, fuJian: JSON.stringify(records) }
}

export function toRecord(visit: HomeVisit): HomeVisit {
  const records = readList<SysFile>(visit.fuJian)
  const attachments = records.map(({ originName, url, fileType }) => ({ label: originName, value: url, fileType }))
  const { familyInfoIndex = '' } = visit
  return {
    ...visit,
    fuJian: attachments.length ? JSON.stringify(attachments) : '',
    familyInfoIndex: familyInfoIndex === '' ? -1 : familyInfoIndex,
  }
}
