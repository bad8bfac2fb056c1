/*
 * Splits the form for a service request in two, who asks and what for, and reads how far a request
 * has come from two flags.
 */
import { jdrhServiceInfoApi, type ServiceRequest } from '@/api/citydata/dxjdrhserviceinfo'
import { anyIdCard, dict, longText, must, photos, text, upTo, voice } from '@/components/form/rowKinds'
import { unlessEmpty } from '@/components/form/rows'

/**
 * The record type is written out in each call, since the array itself has no annotation to take it
 * from.
 */
export const who = [
  text<ServiceRequest>('姓名', 'applyName', must, upTo(100)),
  anyIdCard<ServiceRequest>('身份证号', 'applyIdcard', must),
  dict<ServiceRequest>('申请人身份', 'applyIdentityCode', 'jdrh_identity', must, { placeholder: '申请人身份' }),
  dict<ServiceRequest>('服务类型', 'applyTypeCode', 'jdrh_service_type', must, { placeholder: '服务类型' }),
]

export const what = [
  unlessEmpty(voice<ServiceRequest>('语音', 'applyVoice')),
  longText<ServiceRequest>('服务内容', 'applyContent', upTo(999), { placeholder: '服务内容' }),
  unlessEmpty(photos<ServiceRequest>('说明图片', 'applyFile', { inputs: { type: 'image', count: 3, division: ',' } })),
]

export const load = ({ id = '' }) => jdrhServiceInfoApi.getObj(id)

/** A flag that is missing counts as set. */
export const isInspected = ({ serviceInspect }: Partial<ServiceRequest>) => serviceInspect != 0
/**
 * The loose comparison takes 0 and '0' alike as not answered, while null and undefined count as
 * answered.
 */
export const isAnswered = ({ serviceFeedback }: Partial<ServiceRequest>) => serviceFeedback != 0
