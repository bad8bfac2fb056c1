/*
 * Holds the handbook's categories and articles and turns the nested article sources into a flat
 * list of rows. The sources are grouped by category id and may contain further sources to any
 * depth; in the rows this nesting survives only as a parentId. Each call of entries() builds new
 * rows, with ids counted from 1.
 */
import type { KnowledgeCategory, KnowledgeEntry } from '../../../src/api/core/knowledgebase'
import { daysFrom } from '../../core/time'

export interface KeptCategory extends KnowledgeCategory {
  typeModel: string
}

export interface KeptEntry extends KnowledgeEntry {
  typeModel: string
  /** The entry that it stands below in the contents. */
  parentId?: number
  /** A heading without a text. */
  isLock?: boolean
  /** 1: published. */
  auditStatus: number
}

export const typeModel = '便民知识'

/** Role 2 is that of staff. */
export const categories: KeptCategory[] = [
  { id: 1, name: '办事指南', typeModel },
  { id: 2, name: '安全常识', typeModel },
  { id: 3, name: '健康生活', typeModel },
  { id: 4, name: '工作手册', typeModel, roleIds: '2' },
]

/**
 * The picture stands last, so an article with a picture but nothing below it has to put undefined
 * in the third place.
 */
type Source = [title: string, text: string, below?: Source[], picture?: string]

/**
 * The keys are ids from categories. A source with an empty text becomes a mere heading, like the
 * first one here.
 */
const sources: Record<number, Source[]> = {
  1: [
    [
      '户籍和证件',
      '',
      [
        [
          '居住证怎么办',
          '在本市居住半年以上，有合法稳定就业、住所或者连续就读的，可以申领居住证。请带身份证、租房合同和一张近期照片，到居住地派出所办理。十五个工作日内领取。居住证每年签注一次，逾期未签注的，补签后继续有效。',
        ],
        [
          '身份证到期换领',
          '有效期满前三个月内可以申请换领。到任一派出所户籍窗口现场采集照片和指纹，带上旧证。二十日内可以领取新证；急用时可以先办临时身份证，三日内取证。',
          undefined,
          'law',
        ],
      ],
    ],
    [
      '社会保障',
      '社会保障业务可以在市民服务中心二楼办理，也可以由社区代办。',
      [
        [
          '养老金资格认证',
          '每年认证一次。可以在手机上刷脸认证，也可以到社区由工作人员帮助完成；行动不便的老人可以预约上门。',
          [
            ['本人在外地怎么认证', '在外地居住的，请用手机认证，或者到当地社保经办机构办理协助认证。'],
            ['多次刷脸不成功', '请在光线充足处重试，摘下帽子和眼镜。仍不成功的，请联系社区预约上门认证。'],
          ],
          'volunteers',
        ],
        ['医保异地就医备案', '长期在外地居住或者转诊的，请在就医前备案。备案后在外地联网医院可以直接结算。'],
      ],
    ],
  ],
  2: [
    [
      '冬季用气安全',
      '使用燃气时保持通风，人不要离开。闻到燃气味，先关阀门、开窗，不要开关电器，到室外拨打抢修电话。软管每两年更换一次。燃气热水器不能装在浴室里。',
      undefined,
      'heating',
    ],
    ['电动车充电', '不在楼道和屋内充电，不飞线充电。充满后及时断开电源，电池老化要更换。'],
    ['汛期出行', '不走积水路段，不靠近河边。地下车库进水时，人先离开，不要回去取车。', undefined, 'river'],
  ],
  3: [
    [
      '老年人免费体检',
      '六十五岁以上的居民每年可以在社区卫生服务站免费体检一次，项目包括血压、血糖、心电图和腹部超声。请空腹，带身份证。',
      undefined,
      'health',
    ],
    ['儿童预防接种', '请按接种证上的时间带孩子到社区卫生服务站。发热或者急性病期间请推迟。'],
  ],
  4: [
    ['入户走访要点', '出示证件，说明来意。重点了解独居老人、困难家庭的需求，当天填写走访记录。'],
    ['矛盾纠纷上报', '一般纠纷当场调解；可能激化的，两小时内上报街道，并告知社区民警。'],
  ],
}

/** Every entry with its place in the contents; ids follow the order in which they stand there. */
export function entries(): KeptEntry[] {
  // Shared by all the nested calls of add, since its length supplies the next id.
  const all: KeptEntry[] = []
  function add([title, text, below = [], picture]: Source, categoryId: number, parentId?: number) {
    // Works only because the row is pushed before those below it are added; otherwise a child
    // would take its parent's id. In category 1 the first heading gets 1 and its two articles 2
    // and 3; the second gets 4, the pension article 5, the two below that 6 and 7, and the last
    // article 8.
    const id = all.length + 1
    const image = picture && `/admin/sys-file/sample/${picture}.webp`
    // Makes one paragraph of each sentence and puts back the full stop that split removed. The
    // filter drops the empty piece after the last stop, so an empty text gives no paragraph at
    // all.
    const content = text
      .split('。')
      .filter(Boolean)
      .map((sentence) => `<p>${sentence}。</p>`)
      .join('')
    // The title is part of contentText so that a search in that field finds it too. Higher ids are
    // older: entry 8 is dated 24 days back.
    all.push({
      id,
      parentId,
      typeModel,
      categoryId,
      title,
      summary: picture ? '图文说明，一分钟读完' : null,
      content: image ? `<p><img src="${image}" width="1050" height="450"></p>${content}` : content,
      contentText: `${title}#dornax#${text}`,
      thumbnail: image ?? null,
      isLock: !text,
      auditStatus: 1,
      createTime: daysFrom(-id * 3, '09:00:00'),
      createUserName: '王立群',
      isComment: '开',
      isPraise: '开',
      isCommentCheck: id % 2 ? '关' : '开',
    })
    // Passing on this row's id is what makes the nesting recoverable from the flat list.
    for (const entry of below) add(entry, categoryId, id)
  }
  // Integer keys come out in ascending order, however they are written above, so category 1 always
  // gets the lowest ids. They arrive as strings, hence the conversion.
  for (const [categoryId, list] of Object.entries(sources)) for (const entry of list) add(entry, Number(categoryId))
  return all
}
