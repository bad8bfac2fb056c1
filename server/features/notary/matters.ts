/*
 * Expands one short row for each matter into the full record, with its texts as HTML, that the
 * notary feature serves and checks applications against.
 */
import type { NotaryMatter } from '../../../src/api/cityservice/legalservicenotarization'

/** What the office certifies: its code, what to bring, and what is looked into. */
const known: [code: string, name: string, bring: string, check: string][] = [
  ['chushenggongzheng', '出生公证', '身份证、户口簿、出生医学证明', '出生时间、地点与父母姓名'],
  ['qinshuguanxigongzheng', '亲属关系公证', '身份证、户口簿、亲属关系证明', '亲属之间的关系'],
  ['siwanggongzheng', '死亡公证', '申请人身份证、死亡证明、亲属关系证明', '死亡时间、地点与原因'],
  ['youwuweifafanzuigongzheng', '有无违法犯罪记录公证', '身份证、公安机关出具的证明', '证明的真实性'],
  ['weituogongzheng', '委托公证', '身份证、委托书文本、有关权属证明', '委托事项与本人意愿'],
  ['jichenggongzheng', '继承公证', '身份证、死亡证明、亲属关系与财产证明', '继承人范围与遗产情况'],
  ['yizhugongzheng', '遗嘱公证', '身份证、财产权属证明、遗嘱草稿', '本人意愿，由两名公证人员共同办理'],
  ['hunyinzhuangkuanggongzheng', '婚姻状况公证', '身份证、户口簿、婚姻登记证明', '婚姻登记情况'],
  ['xueligongzheng', '学历公证', '身份证、毕业证书', '学历信息是否属实'],
  ['zengyugongzheng', '赠与公证', '双方身份证、财产权属证明、赠与书', '财产归属与双方意愿'],
  ['shengcungongzheng', '生存公证', '身份证、近期照片', '与本人当面核对'],
  ['baoquanzhengjugongzheng', '保全证据公证', '身份证、与证据有关的材料', '到现场或网上固定证据'],
]

/**
 * Splits at the Chinese enumeration comma: "身份证、毕业证书" becomes a list of two items. Text without
 * that comma gives a single item.
 */
const list = (text: string) =>
  `<ul>${text
    .split('、')
    .map((item) => `<li>${item}</li>`)
    .join('')}</ul>`

/**
 * The id is the position counted from 1, and applications store it as `notarizationMatter`. New
 * rows therefore belong at the end; one put in between would change what existing applications
 * refer to.
 */
export const matters = known.map(([code, name, bring, check], index): NotaryMatter => ({
  id: index + 1,
  name,
  code,
  illustrate: `<p>${name}由当事人本人申请；行动不便的，可以请公证员上门。</p>
      <h4>审查内容</h4><p>${check}。</p>
      <h4>办理时间</h4><p>材料齐全的，自受理之日起15个工作日内出具公证书。</p>
      <h4>收费</h4><p>按价格主管部门核定的标准收取；符合法律援助条件的，可以申请减免。</p>`,
  attachments: `${list(bring)}<p>请拍摄原件，四角完整、字迹清楚。</p>`,
}))
