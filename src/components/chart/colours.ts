/** What follows each other in a chart can be told apart. */
export const colours = [
  '#2f7de1',
  '#f4640c',
  '#119c8d',
  '#b98900',
  '#8a5bd6',
  '#c9301c',
  '#5c6b7f',
  '#4f8f2f',
  '#c2568f',
  '#1f9ec2',
]

/** From the top of a bar or line down. */
export const downwards = (...shades: string[]) => ({
  type: 'linear' as const,
  x: 0,
  y: 0,
  x2: 0,
  y2: 1,
  colorStops: shades.map((color, index) => ({ offset: index / (shades.length - 1), color })),
})
