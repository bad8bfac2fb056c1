/*
 * Turns a flow graph into the text of an SVG picture. The elements are split into nodes, which
 * have `outgoing`, and connections, which have `sourceRef`. A walk from Start gives each node it
 * reaches a row, the rows give the nodes their centres, and only then can either kind be drawn, as
 * both look up those centres. Connections also count the side lanes, so the picture's final width
 * is known only after them.
 */
import type { FlowElement, FlowGraph } from '../../../src/api/core/workflowywmain'

const width = 100
const height = 80
const gap = { x: 40, y: 50 }
const line = "fill: none; stroke-width: 2px; stroke: black; marker-end: url('#arrow');"
const arrow =
  '<marker id="arrow" viewBox="0 0 20 20" refX="11" refY="10" markerWidth="10" markerHeight="10" orient="auto"><path d="M 1 5 L 11 10 L 1 15 Z"/></marker>'
const shape = 'stroke: black; stroke-width: 2px; fill: white; fill-opacity: 0.95;'
const escape = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

/** Draws a flow from top to bottom, each element below the last that leads to it; other ways lead round at the side. */
export function diagramOf(flow: FlowGraph, names: Record<string, string>): string {
  const { StartTask, ...elements } = flow
  const graph = elements as Record<string, FlowElement>
  const ids = Object.keys(graph).filter((id) => graph[id]!.outgoing)
  const flows = Object.entries(graph).filter(([, { sourceRef }]) => sourceRef)
  const level = new Map<string, number>([['Start', 0]])
  // As many rounds as there are elements: a way back up must not push its own end down for ever.
  const walk = (id: string, way: string[]) => {
    for (const flow of graph[id]!.outgoing!) {
      const next = graph[flow]!.targetRef!
      // A node keeps its longest way down: with Start to a to b and also Start to b, b ends in row
      // 2 whichever is walked first. Skipping what is already on the way ends the walk in a loop.
      if (way.includes(next) || (level.get(next) ?? 0) > way.length) continue
      level.set(next, way.length)
      walk(next, [...way, next])
    }
  }
  walk('Start', ['Start'])
  const rows = new Map<number, string[]>()
  // A node that no way from Start reaches has no level and lands in row 1.
  for (const id of ids) rows.set(level.get(id) ?? 1, [...(rows.get(level.get(id) ?? 1) ?? []), id])
  const widest = Math.max(...[...rows.values()].map((row) => row.length))
  const total = widest * (width + gap.x)
  const place = new Map<string, { x: number; y: number }>()
  for (const [row, members] of rows)
    members.forEach((id, index) => {
      const free = total / members.length
      // With a widest row of two, `total` is 280: a lone node is centred at 140, a pair at 70 and
      // 210.
      place.set(id, { x: free * (index + 0.5), y: row * (height + gap.y) + height / 2 })
    })
  const half = (id: string) => (names[id] ? height / 2 : 20)
  const group = (id: string, content: string, transform = '') =>
    `<g class="djs-group"><g class="djs-element" data-element-id="${escape(id)}"${transform}><g class="djs-visual">${content}</g></g></g>`
  const drawn = ids.map((id) => {
    const { x, y } = place.get(id)!
    const name = names[id]
    if (name) {
      // Six characters to a line; an empty name has already been ruled out, so there is a match to
      // split.
      const lines = name.match(/.{1,6}/gu)!
      const text = lines
        .map(
          (part, index) =>
            `<tspan x="${(width - part.length * 12) / 2}" y="${34 + index * 14}">${escape(part)}</tspan>`,
        )
        .join('')
      return group(
        id,
        `<rect width="${width}" height="${height}" rx="10" style="${shape}"/><text style="font-size: 12px; fill: black;">${text}</text>`,
        ` transform="translate(${x - width / 2} ${y - height / 2})"`,
      )
    }
    const at = ` transform="translate(${x} ${y})"`
    return graph[id]!.type === 'ExclusiveGateways'
      ? group(id, `<polygon points="0,-20 20,0 0,20 -20,0" style="${shape}"/>`, at)
      : group(id, `<circle r="18" style="${shape}"/>`, at)
  })
  let lanes = 0
  const lines = flows.map(([id, { sourceRef, targetRef }]) => {
    const from = place.get(sourceRef!)!
    const to = place.get(targetRef!)!
    const start = from.y + half(sourceRef!)
    const end = to.y - half(targetRef!)
    const isNext = level.get(targetRef!) === (level.get(sourceRef!) ?? 0) + 1
    // From a circle in row 0 to a box in row 1, the line leaves at 60, turns at 95 and ends at
    // 130. Any other way takes a lane of its own to the right of `total`, 12 further out each
    // time.
    const way = isNext
      ? `V ${(start + end) / 2} H ${to.x}`
      : `V ${start + 10} H ${total + 12 * lanes++} V ${end - 15} H ${to.x}`
    return group(id, `<path d="M ${from.x} ${start} ${way} V ${end}" style="${line}"/>`)
  })
  const wide = total + 12 * lanes
  const tall = Math.max(...rows.keys()) * (height + gap.y) + height
  // Lines come before nodes, so that the nodes are painted over them.
  return `<svg xmlns="http://www.w3.org/2000/svg" width="${wide}" height="${tall}" viewBox="0 0 ${wide} ${tall}"><defs>${arrow}</defs>${lines.join('')}${drawn.join('')}</svg>`
}
