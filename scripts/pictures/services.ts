/*
 * Defines the pictures of the app's own pages: tab icons, app icon, banners, page heads, community
 * scenes and tiles. Tables of names, words and tones are mapped to Picture objects by small
 * builders, and `servicePictures` joins everything into one flat list. `wide` supplies the
 * coloured ground for both sets of buttons, while `titled` reuses finished drawings from
 * `cityViews`. All of it is built when the module loads, so a constant must be declared before the
 * lists that read it.
 */
import { at, box, dot, faint, gradient, icon, line, type Picture, shape, surface, text, tile, tones } from './draw.ts'
import { cityViews } from './city.ts'
import { cloud, hills, house, person, skyline, tree } from './scenery.ts'

/**
 * Shapes are given on a field of 24, which the scale of 4 brings to 96; stroke widths such as 1.7
 * grow with it to 6.8.
 */
const tab = (file: string, ...shapes: string[]): Picture => ({
  file: `tabbar/${file}.png`,
  width: 96,
  height: 96,
  drawing: at(0, 0, 4, shapes.join('')),
})

/**
 * These outlines serve both the quiet and the lively tabs, so an edit changes the pair together.
 * They can be extended by appending a part that starts with an absolute `M`, as the door and the
 * three dots do.
 */
const roof = 'M3.5 11.2 12 4l8.5 7.2M5.8 9.8V18a2 2 0 0 0 2 2h8.4a2 2 0 0 0 2-2V9.8'
const talk =
  'M6 4.5h12A2.5 2.5 0 0 1 20.5 7v7.5A2.5 2.5 0 0 1 18 17h-5l-4.5 3.5V17H6a2.5 2.5 0 0 1-2.5-2.5V7A2.5 2.5 0 0 1 6 4.5z'
const self = 'M12 4a4 4 0 1 1 0 8 4 4 0 0 1 0-8zM4.5 20c0-3.8 3.2-5.5 7.5-5.5s7.5 1.7 7.5 5.5z'
const quiet = '#8a909b'
/**
 * One gradient serves three tabs. Each of them also includes `lively.is`, because every picture
 * becomes an SVG of its own and cannot borrow a definition from another.
 */
const lively = gradient(tones.orange, 'down')

/**
 * The lively home is filled with a closed outline, as `roof` is two open strokes, and is then
 * traced with `roof` in the same colour so that it comes out as large as the quiet one. The white
 * door has to follow both.
 */
const tabs = [
  tab('home', line(`${roof}M10 20v-4.5h4V20`, quiet, 1.7)),
  tab('cate', line(`${talk}M8.5 10.8h.1M12 10.8h.1M15.5 10.8h.1`, quiet, 1.8)),
  tab('user', line(self, quiet, 1.7)),
  tab(
    'home-active-people',
    lively.is,
    shape('M12 4 3.5 11.2h2.3V18a2 2 0 0 0 2 2h8.4a2 2 0 0 0 2-2v-6.8h2.3z', lively.fill),
    line(roof, lively.fill, 1.7),
    box(10, 14.5, 4, 5.5, '#fff', 1),
  ),
  tab(
    'cate-active-people',
    lively.is,
    shape(talk, lively.fill),
    line('M8.3 10.8h.1M12 10.8h.1M15.7 10.8h.1', '#fff', 2.2),
  ),
  tab('user-active-people', lively.is, shape(self, lively.fill), line(self, lively.fill, 1.7)),
]

/** A resident with raised arms, which is also the app's initial. */
const appIcon: Picture = {
  file: 'icon.png',
  width: 256,
  height: 256,
  drawing:
    surface(256, 256, ['#ffa04f', '#ff7318', '#f0560a'], 58) +
    dot(128, 70, 27, '#fff') +
    shape('M52 92q8-9 19-4l57 74 57-74q11-5 19 4 7 9 1 19l-62 92q-15 19-30 0L51 111q-6-10 1-19z', '#fff') +
    shape('M128 162l57-74q11-5 19 4 7 9 1 19l-62 92q-7 10-15 10z', '#ffe0c7'),
}

/**
 * `about` has little room: it starts at 34 in size 35, so the longest one, with eight full-width
 * characters, ends near 314, and the icon begins at 318.
 */
const kinds: [file: string, title: string, about: string, name: string, tone: Wide][] = [
  ['mssx', '民生事项', '身边小事有人管', 'home', 'orange'],
  ['shza', '社会治安', '守护街坊平安', 'police', 'blue'],
  ['xfsq', '信访事项', '反映诉求有回音', 'message', 'purple'],
  ['mdjf', '矛盾纠纷', '有话坐下慢慢说', 'mediation', 'teal'],
  ['yqfk', '疫情防控', '健康防护在一起', 'health', 'red'],
  ['yshj', '营商环境', '企业难题帮您办', 'company', 'sky'],
  ['jcjd', '基层监督', '村务账目看得见', 'grid', 'green'],
  ['zfjd', '作风监督', '推诿拖延请您说', 'people', 'purple'],
  ['jnqp', '急难愁盼', '眼前难处有人帮', 'volunteer', 'pink'],
  ['xcjd', '巡察监督', '了解巡察提线索', 'search', 'blue'],
  ['xcdt', '巡察动态', '看看最近的巡察', 'news', 'amber'],
  ['xczg', '巡察整改', '问题改得怎么样', 'task', 'teal'],
  ['xcxx', '巡察信箱', '有话直接告诉我们', 'mail', 'red'],
]

/** Under white words, which everybody has to be able to read; only beside them does it turn bright. */
const deep = {
  orange: '#c24800',
  amber: '#946000',
  red: '#c93425',
  pink: '#c13a72',
  purple: '#6140c2',
  blue: '#2458c9',
  sky: '#1473a3',
  teal: '#0b776d',
  green: '#14794a',
}
/**
 * Derived from `deep`, so a new tone there is accepted at once, but `wide` also looks it up in
 * `tones` and needs it in both. Grey, which a portrait uses, is not available here.
 */
type Wide = keyof typeof deep
const wide = (width: number, height: number, tone: Wide) => {
  // Repeating the deep colour keeps the ground dark under the words at the left; the bright one is
  // just the last stop, at the right edge behind the icon.
  const tint = gradient([deep[tone], deep[tone], deep[tone], tones[tone][0]], 'across')
  return tint.is + box(0, 0, width, height, tint.fill)
}

/**
 * The two faint discs come before icon and words so that they tint the ground alone.
 */
const eventKinds = kinds.map(([file, title, about, name, tone]): Picture => ({
  file: `home/${file}.jpg`,
  width: 500,
  height: 260,
  drawing:
    wide(500, 260, tone) +
    faint(0.14, dot(430, 40, 130, '#fff') + dot(470, 260, 90, '#fff')) +
    icon(name, 318, 74, 150, '#fff') +
    text(title, 34, 114, 56, '#fff', 'font-weight="700"') +
    text(about, 34, 172, 35, '#fff'),
}))

/** Without words: two pages name them differently. */
const forCompanies = (
  [
    ['01', 'complaint', 'orange'],
    ['02', 'law', 'blue'],
    ['03', 'workflow', 'teal'],
    ['04', 'meeting', 'pink'],
    ['05', 'policy', 'red'],
    ['06', 'money', 'amber'],
    ['07', 'credit', 'sky'],
    ['08', 'school', 'purple'],
    ['09', 'city', 'green'],
  ] as const
).map(([file, name, tone]): Picture => ({
  file: `images/gongshanglian/${file}.png`,
  width: 336,
  height: 116,
  drawing:
    wide(336, 116, tone) +
    faint(0.16, dot(296, 20, 76, '#fff')) +
    // A wide button shows the middle half of the height.
    icon(name, 258, 31, 54, '#fff'),
}))

/**
 * `view` is the base name of a city picture; the slash and the dot around it prevent a match on
 * part of a longer name. If none fits, reading `drawing` throws while the module loads. The scale
 * of 750 / 1050, about 0.71, fits a drawing 1050 wide to this head.
 */
const titled = (file: string, view: string, title: string, about: string): Picture => {
  // The last two digits are alpha: about 91%, then 88%, then clear. Drawn over the view and under
  // the words, the veil keeps the left side pale for reading and lets the scene appear towards the
  // right; beyond x 640 nothing covers it.
  const veil = gradient(['#ffffffe8', '#ffffffe0', '#ffffff00'], 'across')
  return {
    file,
    width: 750,
    height: 321,
    drawing:
      at(0, 0, 750 / 1050, cityViews.find((picture) => picture.file.includes(`/${view}.`))!.drawing) +
      veil.is +
      box(0, 0, 640, 321, veil.fill) +
      text(title, 40, 86, 52, '#a83d00', 'font-weight="700"') +
      text(about, 42, 128, 26, '#6b4a38'),
  }
}

/**
 * The second argument ties each head to a city view, so renaming that view's file means changing
 * it here too.
 */
const workflowHeads = [
  titled('images/workflow/taskol_wenmingchengshi.jpg', 'morning', '文明城市', '城市更美，你我同行'),
  titled('images/workflow/taskol_yiqingfangkong.jpg', 'health', '疫情防控', '做好防护，守望相助'),
  titled('images/workflow/event_taskol_qzsb_tongyong.jpg', 'grid', '群众上报', '随手一拍，事事有回音'),
  titled('images/workflow/taskol_huanjingzhili.jpg', 'river', '环境治理', '绿水青山，共同守护'),
  titled('images/workflow/taskol_zhurenweile.jpg', 'volunteers', '助人为乐', '伸出一双手，温暖一座城'),
  titled('images/workflow/taskol_qzsqfk.jpg', 'traffic', '诉求反馈', '您的诉求，我们在听'),
]

/**
 * Scenes are stacked from back to front: in the first, the green strip starts at 282 and covers
 * the feet of houses that stand on 284. Positions are tuned by hand. In the banner the giver's
 * right hand lies at 130 + 52 × 1.15, about 190 across and 191 down, just where the gift's lower
 * left corner is, so giver and gift must move together. Round badges are a disc with a smaller
 * rounded square on it, whose corner radius is half its side: 74 of 148 leaves a ring of 6.
 */
const community: Picture[] = [
  {
    file: 'shequ/myCommunity.png',
    width: 750,
    height: 340,
    drawing:
      surface(750, 340, ['#ffe8d2', '#fff6ec']) +
      cloud(120, 70, 1.1) +
      cloud(610, 56, 0.9) +
      skyline(750, 270, '#ffd9bb', [60, 110, 80, 130, 96, 70, 120, 90, 140, 76, 104]) +
      house(90, 284, 120, 170, '#fff', { roof: '#ff9a4d', panes: '#ffd2ab' }) +
      house(230, 284, 100, 120, '#fff8f1', { roof: '#f4640c', panes: '#ffd2ab' }) +
      house(470, 284, 130, 190, '#fff', { roof: '#ff9a4d', panes: '#ffd2ab' }) +
      house(618, 284, 90, 130, '#fff8f1', { roof: '#f4640c', panes: '#ffd2ab' }) +
      box(0, 282, 750, 60, '#b8dfb4') +
      tree(52, 300, 0.9) +
      tree(400, 300, 1) +
      tree(726, 300, 0.8) +
      person(352, 326, 0.72, { top: '#2f6fe4', arms: 'wave' }) +
      person(446, 326, 0.72, { top: '#e2483d', long: true }),
  },
  {
    file: 'shequ/weixinyuan-banner.png',
    width: 750,
    height: 300,
    drawing:
      surface(750, 300, ['#ff9db0', '#ff8a75', '#ffb061']) +
      faint(0.15, dot(640, 40, 150, '#fff')) +
      faint(0.3, skyline(470, 262, '#fff', [70, 130, 96, 160, 84, 120, 60])) +
      hills(750, 268, 300, '#ffd9bb', [0, 8, 2, 10, 4, 8, 0]) +
      tree(46, 276, 0.9) +
      tree(424, 276, 0.8) +
      person(130, 286, 1.15, { top: '#fff', vest: '#ff7318', cap: '#ff7318', arms: 'give' }) +
      icon('gift', 184, 148, 44, '#fff') +
      person(258, 286, 1.15, { top: '#ffe9d6', hair: '#c9ced8', legs: '#6b7287', arms: 'hold' }) +
      person(344, 286, 1.15, { top: '#ffc64d', long: true, legs: '#7355dd', skirt: true, arms: 'wave' }) +
      [
        [470, 90, 44],
        [668, 60, 30],
        [690, 190, 40],
      ]
        .map(([x, y, size]) => faint(0.85, icon('collection-fill', x!, y!, size!, '#ffe9a8')))
        .join('') +
      icon('volunteer', 510, 66, 160, '#fff'),
  },
  {
    // The words on it are the page's.
    file: 'shequ/wxy.png',
    width: 160,
    height: 160,
    drawing:
      dot(80, 80, 80, '#ffffff') +
      at(6, 6, 1, surface(148, 148, ['#f4640c', '#c44400'], 74)) +
      faint(0.14, icon('collection-fill', 20, 18, 120, '#fff')),
  },
  {
    file: 'shequ/activity.png',
    width: 600,
    height: 600,
    drawing:
      surface(600, 600, tones.orange) +
      faint(0.12, dot(470, 120, 190, '#fff') + dot(90, 520, 210, '#fff')) +
      faint(0.25, dot(300, 300, 210, '#fff')) +
      faint(
        0.75,
        dot(186, 262, 40, '#fff') +
          dot(414, 262, 40, '#fff') +
          shape('M108 400q0-80 78-80t78 80zM336 400q0-80 78-80t78 80z', '#fff'),
      ) +
      dot(300, 232, 54, '#fff') +
      shape('M196 412q0-112 104-112t104 112z', '#fff'),
  },
  {
    file: 'people/sjRight.png',
    width: 300,
    height: 240,
    drawing:
      faint(0.5, dot(160, 130, 104, '#ffe3cf')) +
      house(24, 226, 66, 96, '#ffd2b0', { panes: '#fff' }) +
      house(222, 226, 60, 124, '#ffd2b0', { panes: '#fff' }) +
      person(152, 232, 1.3, { top: '#ff7318', arms: 'wave', long: true }) +
      icon('event', 196, 8, 66, '#f4640c'),
  },
  {
    file: 'images/danghui.png',
    width: 120,
    height: 120,
    drawing:
      dot(60, 60, 58, '#ffd98a') + at(6, 6, 1, surface(108, 108, tones.red, 54)) + icon('party', 28, 26, 66, '#ffe9a8'),
  },
]

/**
 * File names have to be unique, since `render` works through a list in order and a later picture
 * would overwrite an earlier one at the same path. The tiles ending in .svg are saved as markup
 * and skip the browser.
 */
export const servicePictures: Picture[] = [
  appIcon,
  ...tabs,
  tile('images/sample/icon-message.png', 'message', 'teal'),
  tile('images/sample/icon-people.png', 'people', 'blue'),
  ...eventKinds,
  ...forCompanies,
  ...workflowHeads,
  ...community,
  tile('images/legalservice/tjzz.png', 'mediation', 'teal', 160),
  tile('images/legalservice/ssd.png', 'message', 'orange', 160),
  tile('images/grid/village.svg', 'city', 'blue', 160),
  tile('images/grid/bungalow.svg', 'home', 'orange', 160),
  tile('images/grid/building.svg', 'company', 'teal', 160),
  tile('avatar/集中隔离.png', 'hospital', 'blue', 120),
  tile('avatar/人员转出.png', 'transfer', 'orange', 120),
  tile('avatar/人员转回.png', 'release', 'green', 120),
]
