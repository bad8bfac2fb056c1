import type { SocialWorkRecord } from '@/api/cityservice/socialworkhdrecord'
import { files, longText, upTo } from '@/components/form/rowKinds'

/** What an account of an activity consists of. */
export const rows = [
  longText<SocialWorkRecord>('纪实内容', 'hdRecordContent', upTo(500), { required: '请填写纪实内容!' }),
  files<SocialWorkRecord>('纪实图片', 'hdRecordPicture', {
    required: '请上传纪实图片!',
    inputs: { mediaType: 'image', max: 5, addYy: false },
  }),
]
