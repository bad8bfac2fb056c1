/*
 * Builds the steps of the form for a mediation application and sends what was entered. `dispute`
 * has the steps that need no choice of organisation; `steps` puts one more behind them, where a
 * kind and then an organisation are chosen. Each choice is filed in the draft under its kind, and
 * `showPicked` copies the one of the current kind into the flat fields that are sent. `save` takes
 * off what only the form needs and posts the rest.
 */
import {
  type MediationApplication,
  mediationApi,
  type MediationOrganization,
} from '@/api/cityservice/legalservicedisputemediation'
import { count, dateTime, dict, files, longText, mapPoint, pick, starred, text } from '@/components/form/rowKinds'
import type { FormRow, FormStep } from '@/components/form/rows'
import { now } from '@/utils/time'
import { folder } from './folder'
import { partyRows, untyped } from './party'

export type Kind = '1' | '2'
export const kindRow: FormRow<{ kind: Kind }> = {
  label: '搜索方式',
  prop: 'kind',
  control: 'vRadio',
  optionsList: [
    { id: '2', name: '乡镇街道' },
    { id: '1', name: '专业调解组织' },
  ],
}

/** The organisation is kept for each kind, so that the one shown is the one that gets the application. */
export interface Draft extends MediationApplication {
  kind: Kind
  /**
   * The row for the organisation writes into this object without creating it, so a draft has to
   * begin with one, if only an empty one.
   */
  picked: { [kind in Kind]?: MediationOrganization }
}

/**
 * Runs after a change of kind and after a choice. Where nothing is picked for the kind, all four
 * fields become undefined: with A picked under '2', a change to '1' empties them and a change back
 * brings A again.
 */
function showPicked(draft: Partial<Draft>) {
  const { id, name, deptId } = draft.picked?.[draft.kind!] ?? {}
  Object.assign(draft, {
    tiaojieDanweiId: id,
    mediationOrganizationId: id,
    mediationOrganizationName: name,
    mediationOrganizationDeptId: deptId,
  })
}

/** What is asked online and on site alike. */
export const dispute: FormStep<MediationApplication>[] = [
  {
    title: '描述纠纷',
    rows: [
      { heading: '纠纷基本信息' },
      dateTime('发生时间', 'occurTime'),
      dict('纠纷类型', 'disputeType', 'TiaoJieZhuanChang', { required: '请选择纠纷类型' }),
      dict('纠纷规模', 'disputeScale', 'zdsjgm', starred),
      longText('纠纷描述', 'disputeDescribe', {
        required: '请填写纠纷描述',
        placeholder: '请描述发生时间、地点、事件经过等内容',
        maxlength: 200,
      }),
      count('涉及人数', 'involvePeopleNumber', '个', starred),
      text('涉及单位', 'involveOrganization'),
      mapPoint('地图坐标', ['address', 'longitude', 'latitude']),
      { heading: '证据信息' },
      text('证据名称', 'evidenceName', { required: '请填写证据名称' }),
      files('附件', 'evidenceAttachments', { required: '请上传证据附件' }),
    ],
  },
  { title: '添加人员', rows: partyRows },
]

export const steps: FormStep<Draft>[] = [
  ...(dispute as FormStep<Draft>[]),
  {
    title: '选择单位',
    rows: [
      { ...kindRow, changed: showPicked },
      pick(
        '调解组织',
        'mediationOrganizationName',
        `${folder}/common/describe/choosecompany/companyList`,
        (draft, organization: MediationOrganization) => {
          // Filed first, because `showPicked` reads the organisation from there.
          draft.picked![draft.kind!] = organization
          showPicked(draft)
        },
        { required: '请选择调解单位', inputs: ({ kind }) => ({ query: { type: kind } }) },
      ),
    ],
  },
]

export const leaving = '确认退出？\n未提交的数据会丢失'

export function save(draft: MediationApplication & Partial<Draft>) {
  // Put into the form itself: with another time a second try would be another application.
  draft.occurTime ||= now()
  // `kind` and `picked` stay behind here. The lists of people are taken out too, and go back in
  // without the labels of their forms.
  const { kind, picked, applicats, respondents, agents, ...application } = draft
  return mediationApi.addMediation({
    ...application,
    applicats: applicats?.map(untyped),
    respondents: respondents?.map(untyped),
    agents: agents?.map(untyped),
  })
}
