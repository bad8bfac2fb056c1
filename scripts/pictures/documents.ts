/*
 * Builds two sets of pictures as SVG strings: a chart of the steps towards a notarial certificate
 * for each entry in the table of matters, and four sample papers under a watermark. The charts
 * share one layout and differ in the name, the papers to bring and what is looked into. Pieces are
 * joined in the order they are painted, so a later one covers an earlier one. All this runs once,
 * as the module loads; nothing is written to disk here, and only the finished list is exported.
 */
import { box, dot, faint, icon, line, type Picture, surface, text, tones } from './draw.ts'

const dark = '#3d4458'
const grey = '#7b8494'
/**
 * Passed as the last argument of text, this makes x the middle of the words instead of their left
 * end; y remains the baseline.
 */
const middle = 'text-anchor="middle"'

/** What a notary asks to see and looks into, by the code of the matter. */
const matters: [code: string, name: string, bring: string, check: string][] = [
  ['baoquanzhengjugongzheng', '保全证据公证', '身份证、与证据有关的材料', '到现场或网上固定证据'],
  ['caichanfengegongzheng', '财产分割公证', '身份证、财产权属证明、分割协议', '财产归属与各方意愿'],
  ['chushenggongzheng', '出生公证', '身份证、户口簿、出生医学证明', '出生时间、地点与父母姓名'],
  ['gongsizhangchenggongzheng', '公司章程公证', '营业执照、章程文本、股东会决议', '章程内容与签署过程'],
  ['hetonggongzheng', '合同公证', '各方身份证明、合同文本', '合同内容与各方意愿'],
  ['hunyinzhuangkuanggongzheng', '婚姻状况公证', '身份证、户口簿、婚姻登记证明', '婚姻登记情况'],
  ['jichenggongzheng', '继承公证', '身份证、死亡证明、亲属关系与财产证明', '继承人范围与遗产情况'],
  ['jingligongzheng', '经历公证', '身份证、单位或学校出具的证明', '经历的起止时间与内容'],
  ['qianmingyinjianriqigongzheng', '签名、印鉴、日期公证', '身份证明、需要签署的文书', '当面签名或盖章'],
  ['qinshuguanxigongzheng', '亲属关系公证', '身份证、户口簿、亲属关系证明', '亲属之间的关系'],
  ['shenfengongzheng', '身份公证', '身份证、户口簿', '身份信息是否一致'],
  ['shengcungongzheng', '生存公证', '身份证、近期照片', '与本人当面核对'],
  ['shengminggongzheng', '声明公证', '身份证、声明书文本', '声明内容与本人意愿'],
  ['shouyangguanxigongzheng', '收养关系公证', '身份证、户口簿、收养登记证', '收养登记情况'],
  ['siwanggongzheng', '死亡公证', '申请人身份证、死亡证明、亲属关系证明', '死亡时间、地点与原因'],
  ['weituogongzheng', '委托公证', '身份证、委托书文本、有关权属证明', '委托事项与本人意愿'],
  ['wenbenxiangfugongzheng', '文本相符公证', '身份证、文件原件与复印件', '复印件与原件是否相符'],
  ['xueligongzheng', '学历公证', '身份证、毕业证书', '学历信息是否属实'],
  ['xueweigongzheng', '学位公证', '身份证、学位证书', '学位信息是否属实'],
  ['yizhugongzheng', '遗嘱公证', '身份证、财产权属证明、遗嘱草稿', '本人意愿，两名人员在场办理'],
  ['youwuweifafanzuigongzheng', '有无违法犯罪记录公证', '身份证、公安机关出具的证明', '证明的真实性'],
  ['zengyugongzheng', '赠与公证', '双方身份证、财产权属证明、赠与书', '财产归属与双方意愿'],
  ['zhaotoubiaopaimaigongzheng', '招标投标、拍卖公证', '营业执照、招标或拍卖文件', '到现场监督全过程'],
  ['zhichenggongzheng', '职称公证', '身份证、职称证书', '职称信息是否属实'],
  ['zhiwugongzheng', '职务公证', '身份证、单位出具的任职证明', '任职时间与职务'],
]

/**
 * The words enter the drawing unescaped, so an entry must not hold a less-than sign or an
 * ampersand, which SVG reads as markup. The code becomes the file name and has to be unique, or
 * two charts would claim one file.
 */
const flowChart = ([code, name, bring, check]: (typeof matters)[number]): Picture => {
  const steps = [
    ['提出申请', '网上预约或到公证处填写申请表'],
    ['提交材料', bring],
    ['受理', '材料齐全的当场受理，缺少的一次告知'],
    ['审查核实', check],
    ['缴费出证', '审核通过后制作公证书'],
    ['领取公证书', '凭身份证到公证处领取'],
  ]
  const rows = steps.map(([title, about], index) => {
    // Boxes 108 high begin 142 apart, which leaves gaps of 34. Six just fit: the last begins at
    // 140 + 5 × 142 = 850 and ends at 958 of 970, so a seventh step needs a taller picture.
    const y = 140 + index * 142
    // The arrow fills the gap above its box, from y - 31 to y - 9. The first box has index 0,
    // which is falsy, and so gets none.
    return (
      (index ? line(`M72 ${y - 31}v22m-9-10l9 10 9-10`, tones.orange[0], 5) : '') +
      box(24, y, 672, 108, '#fff', 18) +
      dot(72, y + 54, 30, tones.orange[1]) +
      text(String(index + 1), 72, y + 66, 34, '#fff', `${middle} font-weight="700"`) +
      text(title!, 124, y + 46, 37, dark, 'font-weight="700"') +
      text(about!, 124, y + 87, 28.5, '#555d6e')
    )
  })
  return {
    file: `images/gongzhengfuwu/${code}.png`,
    width: 720,
    height: 970,
    drawing:
      box(0, 0, 720, 970, '#fff4ea') +
      text(`${name}办理流程`, 360, 88, 42, '#c44400', `${middle} font-weight="700"`) +
      rows.join(''),
  }
}

/**
 * The watermark comes last and so lies over whatever the caller draws. It turns about 300, 420,
 * the middle of a sheet of 600 by 840, so a change of size must move that point too.
 */
const sample = (file: string, ...drawing: string[]): Picture => ({
  file: `xinyong/${file}.png`,
  width: 600,
  height: 840,
  drawing:
    drawing.join('') +
    faint(
      0.16,
      `<g transform="rotate(-28 300 420)">${text('样例', 300, 480, 190, '#e2483d', `${middle} font-weight="700"`)}</g>`,
    ),
})
/**
 * Each row draws only its upper edge; the path at the end adds the lower edge of the table and the
 * uprights. The bars standing for values vary by a remainder: rows 0 to 3 get widths of 120, 187,
 * 254 and 171. As the remainder stays below 150, a bar from 230 ends before 500, inside the right
 * edge at 550.
 */
const rows = (labels: string[], top: number, height: number) =>
  labels
    .map(
      (label, index) =>
        line(`M50 ${top + index * height}h500`, '#c5cad4', 2) +
        text(label, 70, top + index * height + height / 2 + 8, 23, dark) +
        box(230, top + index * height + height / 2 - 6, 120 + ((index * 67) % 150), 13, '#e6e9ee', 6),
    )
    .join('') +
  line(
    `M50 ${top + labels.length * height}h500M50 ${top}v${labels.length * height}M550 ${top}v${labels.length * height}M210 ${top}v${labels.length * height}`,
    '#c5cad4',
    2,
  )
/**
 * Here x and y are the centre, while icon wants its upper left corner, hence half of 44 taken off.
 * The stamp lets the form show through, so it has to be added after the rows.
 */
const stamp = (x: number, y: number) =>
  faint(
    0.75,
    `<circle cx="${x}" cy="${y}" r="56" fill="none" stroke="#e2483d" stroke-width="5"/>` +
      icon('collection-fill', x - 22, y - 22, 44, '#e2483d'),
  )

/**
 * Positions are fitted by hand: in the first paper six rows of 66 from 130 end at 526, the second
 * table starts at 560, and the stamp at 706 is centred in its last row, 664 to 768.
 */
const samples = [
  sample(
    'sqb',
    box(0, 0, 600, 840, '#fff'),
    text('单位审批表', 300, 90, 38, dark, `${middle} font-weight="700"`),
    rows(['姓名', '身份证号', '联系电话', '工作单位', '人员类别', '荣誉名称'], 130, 66),
    rows(['本人签字', '单位意见'], 560, 104),
    stamp(450, 706),
  ),
  sample(
    'ryzs',
    surface(600, 840, tones.red),
    box(40, 40, 520, 760, '#fffaf0', 10),
    `<rect x="58" y="58" width="484" height="724" rx="6" fill="none" stroke="#e8b95a" stroke-width="4"/>`,
    icon('award', 240, 110, 120, '#f29a05'),
    text('荣誉证书', 300, 320, 60, '#e2483d', `${middle} font-weight="700"`),
    [400, 446, 492].map((y, index) => box(120, y, 360 - index * 90, 14, '#ecdfc6', 7)).join(''),
    stamp(430, 660),
  ),
  sample(
    'zxbg',
    box(0, 0, 600, 840, '#fff'),
    box(0, 0, 600, 120, tones.blue[1]),
    text('个人信用报告', 300, 76, 38, '#fff', `${middle} font-weight="700"`),
    rows(['报告编号', '查询时间', '姓名', '证件号码'], 160, 64),
    text('信贷记录', 50, 476, 28, dark, 'font-weight="700"'),
    [510, 550, 590, 630, 670].map((y, index) => box(50, y, 500 - ((index * 83) % 190), 15, '#e6e9ee', 7)).join(''),
  ),
  sample(
    'jtxy',
    box(0, 0, 600, 840, '#f1f5fb'),
    box(0, 0, 600, 110, tones.blue[1]),
    text('驾驶证信息', 300, 72, 36, '#fff', `${middle} font-weight="700"`),
    box(36, 146, 528, 260, '#fff', 20),
    `<circle cx="300" cy="262" r="84" fill="none" stroke="#6fce8d" stroke-width="16"/>`,
    text('0', 300, 286, 76, tones.green[1], `${middle} font-weight="700"`),
    text('累计记分', 300, 386, 26, grey, middle),
    box(36, 436, 528, 300, '#fff', 20),
    ['准驾车型', '证件状态', '有效期限', '清分日期']
      .map(
        (label, index) =>
          text(label, 70, 494 + index * 68, 26, dark) + box(380, 476 + index * 68, 150, 15, '#e6e9ee', 7),
      )
      .join(''),
  ),
]

export const documents = [...matters.map(flowChart), ...samples]
