/*
 * Lays out the rows for an activity record: its title, time and text, then its pictures. The time
 * row shows up only while a record is viewed, because `when` takes that flag as its second
 * argument.
 */
import type { ActivityNote } from '@/api/civora/dxdoingstynotes'
import { longText, photos, text } from '@/components/form/rowKinds'
import type { FormLine } from '@/components/form/rows'

/**
 * Spread last into both photo rows, so a key added here overrides the same key given in a row.
 */
const pictures = { division: ',', inputs: { type: 'image' } }

export const noteRows: FormLine<ActivityNote>[] = [
  { heading: '填报信息' },
  text('记录标题', 'notesTitle', { required: '请填写标题!' }),
  text('填报时间', 'createTime', { when: (_, viewing) => viewing }),
  longText('记录内容', 'notesContent', { required: '请填写内容!', maxlength: 1000 }),
  photos('封面图片', 'thumbnail', { required: '请上传封面图片!', count: 1, ...pictures }),
  photos('活动图片', 'pictureGather', { count: 5, ...pictures }),
]
