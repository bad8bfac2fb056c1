/*
 * Chooses the names that a map tile carries at its zoom level and writes them as SVG text. namesOn
 * gathers candidates from the plan as Name records and keeps those within the sheet's view; write
 * turns each into markup at its pixel position. Coarse levels show the city and its areas, finer
 * ones add streets, landmarks and single places. Names gathered later are painted over earlier
 * ones.
 */
import {
  areas,
  communities,
  landmarks,
  middleOf,
  parks,
  type Place,
  placesOfBlock,
  reach,
  river,
  type Spot,
  streets,
  towns,
} from '../../city/plan'
import { city } from '../../city/places'
import { round, type Sheet, shows, squares } from './sheet'

interface Name extends Spot {
  name: string
  colour: string
  size: number
  /** Written downwards, along a street. */
  upright?: boolean
  /**
   * Draws a circle on the spot and moves the text below it.
   */
  dot?: boolean
}

const colours: Record<Place['kind'], string> = {
  office: '#b94a35',
  health: '#d13f55',
  school: '#86642f',
  traffic: '#3a6fc4',
  leisure: '#2b8a66',
  shop: '#bd6f16',
  home: '#777',
}

const dotted = (place: Place): Name => ({ ...place, colour: colours[place.kind], size: 12, dot: true })

function streetNames(z: number): Name[] {
  // Called from level 14 on: there a street's name comes every 3 units, from 15 on every single
  // one.
  const gap = z === 14 ? 3 : 1
  return streets
    .filter(({ main }) => main || z >= 15)
    .flatMap(({ name, at, upright }) => {
      const end = upright ? reach.rows : reach.columns
      // Centred in equal stretches: with end 7 and gap 3 there are 4 names, at -5.5, -2.5, 0.5 and
      // 3.5. They depend on the street and the level, not on the sheet, so neighbouring tiles
      // agree on where a name stands.
      const spots = Array.from({ length: Math.floor((end * 2) / gap) }, (_, index) => (index + 0.5) * gap - end)
      return spots
        .filter((along) => !upright || along < -2 || along > -1)
        .map((along) => ({
          ...(upright ? { column: at, row: along } : { column: along, row: at }),
          name,
          colour: '#7d6a45',
          size: 11,
          upright,
        }))
    })
}

/**
 * Homes are named as soon as this is called, from level 15, and without a dot; the other places
 * wait for level 17.
 */
function blockNames(sheet: Sheet): Name[] {
  return squares(sheet)
    .flatMap(({ column, row }) => placesOfBlock(column, row))
    .filter(({ kind }) => kind === 'home' || sheet.z >= 17)
    .map((place) => ({ ...dotted(place), dot: place.kind !== 'home' }))
}

const purple = '#7a5c8e'

function namesOn(sheet: Sheet): Name[] {
  const { z } = sheet
  const found: Name[] = []
  // Takes a function, so that names for finer levels aren't even put together on a coarse tile.
  const from = (least: number, names: () => Name[]) => z >= least && found.push(...names())
  // City, areas and communities take turns, one kind at a time, whereas what goes through from
  // stays on all finer levels.
  if (z >= 6 && z <= 11) found.push({ name: city, column: 0, row: 0, colour: '#333', size: 18 })
  if (z === 12 || z === 13)
    found.push(...areas.map((area) => ({ name: area.name, ...middleOf(area), colour: purple, size: 14 })))
  if (z === 14)
    for (const area of communities) found.push({ name: area.name, ...middleOf(area), colour: purple, size: 13 })
  from(9, () => towns.map(dotted))
  from(12, () => towns.flatMap(({ villages }) => villages).map(dotted))
  from(13, () => parks.map((park) => ({ name: park.name, ...middleOf(park), colour: '#3f7a3a', size: 12 })))
  from(15, () => landmarks.map(dotted))
  from(14, () => streetNames(z))
  from(14, () =>
    [-6.5, -2.5, 1.5, 5.5].map((column) => ({
      name: river.name,
      column,
      row: (river.from + river.to) / 2,
      colour: '#3d7fb0',
      size: 13,
    })),
  )
  from(15, () => blockNames(sheet))
  // The view reaches beyond the tile's edges, so a name centred just outside is written here as
  // well and its two halves meet at the border.
  return found.filter((name) => shows(sheet, name))
}

/**
 * One pass over the text, so the & of a new reference isn't escaped again: "&" becomes "&#38;".
 * Shop names do hold such signs.
 */
const escape = (text: string) => text.replace(/[&<>"]/g, (sign) => `&#${sign.charCodeAt(0)};`)

function write(sheet: Sheet, { name, colour, size, upright, dot, ...spot }: Name): string {
  const [x, y] = sheet.place(spot).map(round) as [number, number]
  // From the middle of a line to its base; iPhones don't hand a baseline on from the group.
  const base = y + size * 0.37
  // One letter below the other, centred on the spot: three letters of size 11 are moved by -11, 0
  // and 11.
  const letters = [...name].map(
    (letter, index) => `<tspan x="${x}" y="${round(base + (index - (name.length - 1) / 2) * size)}">${letter}</tspan>`,
  )
  const point = dot ? `<circle cx="${x}" cy="${y}" r="3.5" fill="${colour}" stroke-width="1.4"/>` : ''
  const text = upright ? letters.join('') : escape(name)
  return `${point}<text x="${x}" y="${round(dot ? base + 13 : base)}" font-size="${size}" fill="${colour}">${text}</text>`
}

export function writeNames(sheet: Sheet): string {
  const texts = namesOn(sheet).map((name) => write(sheet, name))
  // paint-order puts the white outline behind the letters, which keeps them readable on any
  // ground. The dots inherit its colour but set a thinner width.
  return `<g stroke="#fff" stroke-width="2.6" paint-order="stroke" text-anchor="middle" font-family="PingFang SC,Noto Sans CJK SC,Microsoft YaHei,sans-serif">${texts.join('')}</g>`
}
