import { Upload } from '../../core/contents'
import { refuse } from '../../core/refusal'
import { bare, type Server } from '../../core/server'

/** No one listens here: a recording is answered with as much of this as could be said in its time. */
const sentences = [
  '我家楼下的路灯坏了三天，晚上老人出门很不方便。',
  '小区东门的井盖松动，车辆经过时响声很大。',
  '希望工作人员尽快到现场查看。',
  '有消息请打电话告诉我，谢谢。',
]
const bytesOfOne = 16_000

const spoken = (size: number) => sentences.slice(0, Math.max(1, Math.round(size / bytesOfOne))).join('')
const answer = (size: number) => bare({ code: '0', msg: 'success', data: spoken(size) })

export default (server: Server) => {
  server.post('core/system/speech/getSpeech', ({ body }) => {
    const { file } = body()
    if (!(file instanceof Upload) || !file.size) throw refuse('没有收到录音，请重新录制')
    return answer(file.size)
  })
  server.get('core/system/speech/toText/:bucket/:name', ({ params }) => {
    const note = server.files.find(params.name)
    if (!note) throw refuse('录音不存在')
    return answer(note.fileSize)
  })
}
