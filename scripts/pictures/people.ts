/*
 * Draws portraits as SVG markup from a few choices such as tone, clothes, hair and badge. `bust`
 * turns a Look into markup on a field of 200 by 200, `portrait` scales that to the wanted size and
 * wraps it as a Picture, and `portraits` lists the results, followed by two plain silhouettes that
 * do without `bust`.
 */
import { at, box, dot, icon, line, type Picture, shape, surface, tones, type Tone } from './draw.ts'

/**
 * Only `tone` is required: it colours the background and the badge, not the clothes. `bust` fills
 * in white clothes, dark hair and the shirt collar where those are left out.
 */
interface Look {
  tone: Tone
  clothes?: string
  hair?: string
  long?: boolean
  glasses?: boolean
  wear?: 'suit' | 'vest' | 'shirt'
  cap?: string
  /** An icon in the corner says what the person does. */
  badge?: string
}

/**
 * Shared by head, ears and the opening of the shirt; the neck has a darker shade of its own, which
 * sets it off from the chin.
 */
const skin = '#fbd0ae'

/** Head and shoulders on a field of 200. */
function bust({ tone, clothes = '#fff', hair = '#3b3340', long, glasses, wear = 'shirt', cap, badge }: Look) {
  // The vest spans x 60 to 140 in a fixed orange, so `clothes` still shows on the shoulders beside
  // it.
  const collar = {
    suit: shape('M82 154 100 178l18-24 10 46H72z', '#fff') + shape('M95 168h10l5 32H90z', '#e2483d'),
    vest: shape('M60 164q12-10 26-12l14 24 14-24q14 2 26 12v36H60z', '#ff7318') + line('M100 178v22', '#fff', 3),
    shirt: shape('M84 152q16 18 32 0l-4 14q-12 8-24 0z', skin),
  }[wear]
  // The order is the stacking: long hair goes behind clothes and head, the fringe over the head,
  // the cap over the hair. Long hair replaces the ears, and a cap replaces the fringe of short
  // hair. The suffixes `55` and `aa` are alpha values, about 33% and 67%, so the first colour of a
  // tone has to be six-digit hex.
  return (
    surface(200, 200, [`${tones[tone][0]}55`, `${tones[tone][0]}aa`]) +
    (long ? shape('M54 92a46 48 0 0 1 92 0v52q0 16-16 16H70q-16 0-16-16z', hair) : '') +
    shape('M30 200q2-46 44-50 26-8 52 0 42 4 44 50z', clothes) +
    box(86, 126, 28, 34, '#f2bd97', 12) +
    collar +
    dot(100, 92, 40, skin) +
    (long ? '' : dot(60, 96, 7, skin) + dot(140, 96, 7, skin)) +
    (cap && !long
      ? ''
      : shape(
          long
            ? 'M57 96a43 46 0 0 1 86 0q-12-24-34-32-22 26-52 32z'
            : 'M58 90a42 44 0 0 1 84-4q-24-6-40-24-16 24-44 28z',
          hair,
        )) +
    (cap ? shape('M56 78a44 38 0 0 1 88 0l18 8q-54 8-106 0z', cap) : '') +
    dot(85, 98, 4, '#3b3340') +
    dot(115, 98, 4, '#3b3340') +
    (glasses
      ? line('M75 98a10 10 0 1 0 20 0 10 10 0 1 0-20 0M105 98a10 10 0 1 0 20 0 10 10 0 1 0-20 0M95 96h10', '#46506a', 3)
      : '') +
    line('M90 114q10 9 20 0', '#c9805e', 4) +
    (badge ? dot(160, 160, 30, '#fff') + dot(160, 160, 26, tones[tone][1]) + icon(badge, 144, 144, 32, '#fff') : '')
  )
}

/**
 * `bust` knows only its field of 200, so a `size` of 160 scales the whole drawing by 0.8 and
 * strokes get thinner with it.
 */
const portrait = (file: string, look: Look, size = 200): Picture => ({
  file,
  width: size,
  height: size,
  drawing: at(0, 0, size / 200, bust(look)),
})

/**
 * The extension matters: `render` writes a .jpg on an opaque page, where the half-transparent
 * background mixes with white, while a .png keeps its transparency.
 */
export const portraits: Picture[] = [
  portrait('people/man.jpg', { tone: 'blue', clothes: '#6aa8fb' }),
  portrait('people/woman.jpg', { tone: 'pink', clothes: '#ff9db0', long: true }),
  portrait('images/legalservice/male.png', { tone: 'teal', clothes: '#56cdb8', glasses: true }),
  portrait('images/legalservice/female.png', { tone: 'purple', clothes: '#a78cf5', long: true }),
  portrait('sysImg/lawyer-man.png', { tone: 'blue', clothes: '#46506a', wear: 'suit', glasses: true }),
  portrait('sysImg/lawyer-woman.png', { tone: 'amber', clothes: '#46506a', wear: 'suit', long: true }),
  portrait('shequ/tx.png', { tone: 'orange', clothes: '#6aa8fb' }, 160),
  portrait('shequ/shequ-01.jpg', { tone: 'grey', clothes: '#b3bac6' }),
  portrait('shequ/wanggeyuan.png', { tone: 'orange', wear: 'vest', cap: '#ff7318', badge: 'grid' }),
  portrait('shequ/wanggezhang.png', { tone: 'red', wear: 'vest', long: true, badge: 'grid' }),
  portrait('shequ/danyuanzhang.png', { tone: 'teal', clothes: '#56cdb8', hair: '#c9ced8', badge: 'home' }),
  portrait('shequ/loudongzhang.png', { tone: 'blue', clothes: '#6aa8fb', glasses: true, badge: 'house' }),
  portrait('shequ/yijiloudongzhang.png', { tone: 'purple', clothes: '#a78cf5', badge: 'house', cap: '#7355dd' }),
  portrait('shequ/yingjidanyuanzhang.png', { tone: 'green', clothes: '#6fce8d', long: true, badge: 'home' }),
  // Nobody in particular.
  {
    file: 'people/noPic.jpg',
    width: 200,
    height: 200,
    drawing:
      surface(200, 200, ['#ffe9d9', '#ffd3b3']) + dot(100, 80, 36, '#fff') + shape('M30 200q4-68 70-68t70 68z', '#fff'),
  },
  {
    file: 'images/mrNan.png',
    width: 160,
    height: 160,
    drawing:
      surface(160, 160, ['#f1f3f6', '#e6e9ee'], 16) +
      dot(80, 62, 26, '#c3c9d3') +
      shape('M32 138q2-42 48-42t48 42q0 4-4 4H36q-4 0-4-4z', '#c3c9d3'),
  },
]
