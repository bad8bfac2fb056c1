/*
 * Lays out a company's appeal, briefly as a card and in full as grouped rows. The card shortens
 * the description and puts the place in one line from the names that are there: with the street
 * missing, it reads '县: A 区: B', and with none of them it is empty. Both views show the phone
 * numbers as stored, but only the company's can be dialled. The pictures are one text divided by
 * commas, which is also how `accept` takes them apart.
 */
import type { EnterpriseAppeal } from '@/api/cityservice/dxwechatquestionco'
import { longText, photos, text } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'
import type { RecordCard } from '@/components/page/recordList'
import { brief } from '@/utils/brief'

/** As far as it is known. */
const placeOf = ({ xsqBmName, jdBmName, sqBmName }: EnterpriseAppeal) =>
  Object.entries({ 县: xsqBmName, 市: jdBmName, 区: sqBmName })
    .filter(([, name]) => name)
    .map(([kind, name]) => `${kind}: ${name}`)
    .join(' ')

/** An appeal as the desk and the lists of the cockpit show it. */
export const card: RecordCard<EnterpriseAppeal> = {
  title: 'coName',
  lines: [
    { label: '具体描述: ', value: ({ coProblemOther }) => brief(coProblemOther) },
    { label: '企业联系人: ', value: 'coContacts' },
    { label: '企业联系方式: ', value: 'coTel', dial: 'coTel' },
    { label: '知心人姓名: ', value: 'confidentName' },
    { label: '知心人电话: ', value: 'confidentTel' },
    { value: placeOf },
  ],
}

/**
 * Looked up by the state as text, so 1 and '1' both give 已解决. A state that is missing or not
 * listed finds nothing, and the row then has no text to show.
 */
const solutions: Record<string, string> = { 0: '待解决', 1: '已解决', 2: '未解决' }

/** All that is known of an appeal. */
export const rows: FormLine<EnterpriseAppeal>[] = [
  { heading: '企业信息' },
  text('企业名称', 'coName'),
  text('组织机构代码证', 'coOrganizationCode'),
  text('企业联系人', 'coContacts'),
  text('企业联系方式', 'coTel', { dial: true }),
  text('行业类别', 'coTradeType'),
  text('所在县市区', 'xsqBmName'),
  text('所在街道', 'jdBmName'),
  text('所在社区', 'sqBmName'),
  text('职务', 'coPost'),
  text('职工人数', 'coPeoples'),
  text('生产经营问题和困难', 'coProblems'),
  longText('具体描述', 'coProblemOther'),
  { heading: '知心人' },
  text('知心人姓名', 'confidentName'),
  text('知心人电话', 'confidentTel'),
  text('受理状态', 'submittedState'),
  { heading: '问题解决' },
  text('办理状态', 'examineState'),
  { label: '解决状态', text: ({ coSolutionState }) => solutions[String(coSolutionState)] },
  longText('解决情况', 'coSolution'),
  { heading: '评价' },
  text('事件状态（评价）', 'eventStatus'),
  text('事件评价（评价）', 'eventContent'),
  text('满意度（评价）', 'appraiseSatisfaction'),
  longText('评价内容（评价）', 'appraiseContent'),
  { heading: '附件' },
  photos('诉求图片', 'pictureGather', { division: ',' }),
]
