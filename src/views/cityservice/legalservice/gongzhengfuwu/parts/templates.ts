/** Certificates that others have to sign: printed, filled in by hand, brought along. */
interface Template {
  name: string
  /** The document on the server. */
  path: string
  title: string
  text: string
  /**
   * Lines below the text, in this order.
   */
  foot: string[]
}

/**
 * Shared by the certificates that the community signs; the one from the police has a foot of its
 * own.
 */
const signed = ['社区公章、街道公章', '委主任签名及联系电话', '年　　月　　日']
const closing = '以上情况属实，特此证明'
/**
 * Takes the bare name: "siwangzhengming" gives "/admin/sys-file/local/siwangzhengming.docx".
 */
const named = (file: string) => `/admin/sys-file/local/${file}.docx`

/**
 * An unknown key gives undefined, though the type promises a template. The wording is not read
 * from the document at `path`, so a change to one doesn't reach the other.
 */
export const templates: Record<string, Template> = {
  chushenggongzheng: {
    name: '出生证明',
    path: named('chushengzhengming'),
    title: '证　明',
    text: `XXX，（男/女），于XXXX年XX月XX日在XXX出生。父亲：XXX（公民身份号码：），母亲：XXX（公民身份号码：）。${closing}`,
    foot: signed,
  },
  qinshuguanxigongzheng: {
    name: '亲属关系证明',
    path: named('qinshuguanxizhengming'),
    title: '证　明',
    text: `XXX，XXXX年XX月XX日出生（公民身份号码：）；XXX，XXXX年XX月XX日出生（公民身份号码：）。二人系XXX关系。${closing}`,
    foot: signed,
  },
  siwanggongzheng: {
    name: '死亡证明',
    path: named('siwangzhengming'),
    title: '证　明',
    text: `XXX，（男/女），于XXXX年XX月XX日在XXX因（病/意外）死亡。${closing}`,
    foot: signed,
  },
  youwuweifafanzuigongzheng: {
    name: '有无违法犯罪证明',
    path: named('wufanzuijiluzhengming'),
    title: '无违法犯罪记录核查证明',
    text: 'XXX，（男/女），XXXX年XX月XX日出生，公民身份号码：XXX，户籍所在地：XXX。截至XXXX年XX月XX日，未发现该人在本市有违法犯罪记录。特此证明。',
    foot: ['Vostra市公安局XXX派出所（公章）', '民警（签字）:', '年　　月　　日'],
  },
}
