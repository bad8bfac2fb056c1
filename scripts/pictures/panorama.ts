/*
 * Builds one pale city view as a list with a single entry, whose drawing is the joined markup of
 * scenery pieces. Later pieces cover earlier ones, so the order runs from clouds and far hills to
 * houses, bridge and trees, and the low hills come last to hide the feet of the bridge. No sky is
 * painted, so the PNG stays transparent there.
 */
import { faint, type Picture } from './draw.ts'
import { bridge, cloud, hills, house, skyline, tower, tree } from './scenery.ts'

const width = 750
const height = 300
/**
 * `far` colours the back hills, `near` the skyline, `wall` both the houses and the bridge.
 */
const [far, near, wall, pane] = ['#f1e4dc', '#f0ddd1', '#fbf4ef', '#f3ddcf']

/** The city at the foot of a page: pale, so that text can stand on it. */
export const panorama: Picture[] = [
  {
    file: 'decoration/city.png',
    width,
    height,
    drawing: [
      cloud(130, 60, 0.8, '#fbf8f6'),
      cloud(560, 40, 1, '#fbf8f6'),
      hills(width, 220, height, far, [10, 50, 24, 70, 30, 56, 20]),
      skyline(width, 262, near, [40, 84, 60, 110, 74, 50, 96, 70, 120, 62, 90, 48]),
      tower(470, 264, 0.95, '#e6cfc1', '#f3c9ae'),
      house(56, 264, 70, 104, wall, { roof: '#f3c9ae', panes: pane }),
      house(140, 264, 56, 136, wall, { roof: '#f3c9ae', panes: pane }),
      house(596, 264, 64, 122, wall, { roof: '#f3c9ae', panes: pane }),
      house(672, 264, 50, 92, wall, { roof: '#f3c9ae', panes: pane }),
      bridge(236, 420, 262, 290, wall),
      faint(0.3, tree(30, 268, 0.6) + tree(214, 268, 0.55) + tree(566, 268, 0.6)),
      hills(width, 276, height, '#ece7e0', [8, 14, 4, 12, 6, 14, 8]),
    ].join(''),
  },
]
