const eyes = ['', '眯眼', '眨眼', '爱心眼', '瞪眼', '闭眼', '流泪', '挤眼', '墨镜']
const mouths = ['微笑', '大笑', '难过', '平静', '惊讶', '吐舌', '委屈', '露齿笑']
const things =
  '点赞 爱心 星星 礼物 红旗 奖章 火 水滴 闪电 树 山 房子 高楼 汽车 公交车 吃饭 购物 钱 游戏 相机 电话 信封 留言 喇叭 铃铛 时钟 日历 书 学士帽 写字 图表 健康 盾牌 天平 家人'

const names = [...mouths.flatMap((mouth) => eyes.map((look) => look + mouth)), ...things.split(' ')]

/** The pictures of the chat by what stands for them in a text, with what they show. */
export const faces = new Map(names.map((name, index) => [`emotion_${String(index + 1).padStart(3, '0')}`, name]))
