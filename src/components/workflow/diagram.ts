/*
 * Colours a workflow diagram to show how far one instance has come, and returns it as a data
 * address. `getSvg` parses the SVG, paints the steps from the streams, then adds what `taken`
 * finds between them and the names of the handlers. A withdrawn instance gets only grey steps,
 * without way or names. The result rests on the order of the streams: the first gives the
 * beginning, and the first unfinished one ends the way.
 */
import type { FlowGraph, YwMain, YwStream } from '@/api/core/workflowywmain'

const done = '#75D7DA'
const running = '#ff6633'
const held = '#ff0000'
const revoked = '#cccccc'

interface Way {
  /** The step at which the user acts, or would begin. */
  held?: string
  /**
   * Written at the held step only while there are no streams.
   */
  userName?: string
  main: Partial<YwMain>
  streams: YwStream[]
  flow?: FlowGraph
}

/** The elements of the diagram that an instance has passed, and the flows that it took. */
function taken({ held, streams, flow = {} }: Way) {
  // The way begins with the flow into the first step, or into the held step where nothing has
  // begun.
  const flows: (string | undefined)[] = [flow[streams[0]?.taskId ?? held ?? '']?.incoming?.[0]]
  const passed = [flow[flows[0] ?? '']?.sourceRef]
  const cameFrom = new Map(streams.map(({ taskId, pid }) => [taskId, pid]))
  for (const { id, taskId, jsTime } of streams) {
    // Streams after the first open one add nothing to the way, even finished ones.
    if (!jsTime) break
    const out = flow[taskId]?.outgoing?.[0]
    const next = flow[out ?? '']?.targetRef
    const { type, outgoing = [] } = flow[next ?? ''] ?? {}
    flows.push(out)
    if (type === 'endEvent' || type === 'ExclusiveGateways') passed.push(next)
    // Of a gateway's ways, those count whose target has a stream that came from this one. With
    // stream 1 at a and b1 having `pid` 1, f3 is taken and f2 is not.
    if (type === 'ExclusiveGateways')
      flows.push(...outgoing.filter((way) => cameFrom.get(flow[way]?.targetRef ?? '') === id))
  }
  return { flows, passed }
}

const short = (names: string[]) => `【${names[0]}${names.length > 1 ? '...' : ''}】`

/** A workflow's diagram with the way of one instance through it and those who handled it, as an image address. */
export function getSvg(diagram: string | null | undefined, way: Way): string {
  if (!diagram) return ''
  const picture = new DOMParser().parseFromString(diagram, 'image/svg+xml')
  const elements = new Map(
    [...picture.querySelectorAll('[data-element-id]')].map((element) => [
      element.getAttribute('data-element-id'),
      element,
    ]),
  )
  // Replaces the whole style, and only on shapes that already have one; unknown or missing ids are
  // passed over.
  function paint(ids: (string | undefined)[], shape: string, style: string) {
    for (const id of ids)
      for (const drawn of elements.get(id ?? '')?.querySelectorAll(`${shape}[style]`) ?? [])
        drawn.setAttribute('style', style)
  }
  const filled = (color: string) => `stroke: black; stroke-width: 2px; fill: ${color}; fill-opacity: 1;`
  const steps = (open: boolean) => way.streams.filter(({ jsTime }) => open === !jsTime).map(({ taskId }) => taskId)
  const isRevoked = way.main.ywState === '已撤销'
  paint(steps(false), 'rect', filled(isRevoked ? revoked : done))
  paint(steps(true), 'rect', filled(isRevoked ? revoked : running))
  // Painted last, so that the user's own step turns red over the colour for done or running.
  paint([way.held], 'rect', filled(isRevoked ? revoked : held))

  if (!isRevoked) {
    const { flows, passed } = taken(way)
    paint(passed, 'circle, polygon', filled(done))
    // The arrow head refers to the marker added below, so both must keep the id `taken`.
    paint(flows, 'path', `fill: none; stroke-width: 2px; stroke: ${done}; marker-end: url('#taken');`)
    picture.documentElement.insertAdjacentHTML(
      'afterbegin',
      `<defs><marker id="taken" viewBox="0 0 20 20" refX="11" refY="10" markerWidth="10" markerHeight="10" orient="auto"><path d="M 1 5 L 11 10 L 1 15 Z" fill="${done}"/></marker></defs>`,
    )
    const handlers = new Map<string, string[]>()
    if (!way.streams.length && way.held) handlers.set(way.held, [way.userName ?? ''])
    // Streams at the same step gather in one list, whose first name is the one shown.
    for (const { taskId, blRyName } of way.streams) handlers.set(taskId, [...(handlers.get(taskId) ?? []), blRyName])
    for (const [id, names] of handlers) {
      const text = short(names)
      // "..." is as wide as one sign; the first four fill the middle of the box.
      const width = text.replace('...', '.').length
      // Wider text starts further left: 【韩梅...】 counts as 5 signs and gets 25.5 - 5 = 20.5, while
      // more than 8 signs start at 0.
      const x = 25.5 - (width > 8 ? 25.5 : ([0, 5, 11.5, 16, 21][width - 4] ?? 0))
      const line = picture.createElementNS('http://www.w3.org/2000/svg', 'tspan')
      for (const [name, value] of Object.entries({ fill: '#990033', x, y: 72 })) line.setAttribute(name, String(value))
      line.textContent = text
      const box = elements.get(id)?.querySelector('text')
      // On red the name needs a light edge, under the letters.
      line.setAttribute('style', 'stroke: #fff; stroke-width: 3px; paint-order: stroke;')
      box?.setAttribute('style', `${box.getAttribute('style') ?? ''}; paint-order: stroke;`)
      box?.append(line)
    }
  }
  // `btoa` takes only signs up to 255, so the text is first turned into UTF-8 bytes, one sign for
  // each.
  const bytes = new TextEncoder().encode(new XMLSerializer().serializeToString(picture))
  return `data:image/svg+xml;base64,${btoa(Array.from(bytes, (byte) => String.fromCharCode(byte)).join(''))}`
}
