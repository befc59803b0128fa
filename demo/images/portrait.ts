// Draws the portrait of a person, with the initials where a round frame doesn't cut them off.
import { typesetTitle } from './lettering'
import { disc, draw } from './scenes/brush'
import type { ArtworkStyle, Canvas } from './titleArt'

/**
 * Ordered from light to dark, and `HAIR` begins with its darkest colours. `drawPortrait` relies on
 * both orders.
 */
const SKIN = ['#f0c5a2', '#dba680', '#b97f59', '#8a5a40', '#66402f']
const HAIR = ['#1b1418', '#3b241b', '#70422a', '#b98a4e', '#a3a1a6']

/**
 * `behind` is painted before the body and the face, `before` after them. `x` and `y` are the
 * centre of the face, an ellipse that reaches 138 units to the sides and 168 up and down.
 */
type Hairstyle = {
  behind?: (fill: string, x: number, y: number) => string
  before: (fill: string, x: number, y: number) => string
}

const fringe: Hairstyle['before'] = (fill, x, y) =>
  draw(fill)`M${x - 142} ${y - 6}c-14-128 44-176 142-176s156 48 142 176c-22-54-62-92-98-112c-44 50-116 82-186 112z`
const short: Hairstyle['before'] = (fill, x, y) =>
  draw(
    fill,
  )`M${x - 146} ${y + 6}c-30-150 44-218 152-218c112 0 160 84 132 216c-10-58-32-88-66-106c-60 30-136 24-178 32c-16 22-30 44-40 76z`

const HAIRSTYLES: Hairstyle[] = [
  { before: short },
  {
    // The second shape is a beard. It ends at y + 192, just below the chin at y + 168.
    before: (fill, x, y) =>
      short(fill, x, y) +
      draw(
        fill,
      )`M${x - 140} ${y + 20}c0 120 60 172 140 172s140-52 140-172c-26 50-50 62-84 58q-56-16-112 0c-34 4-58-8-84-58z`,
  },
  {
    // Falls to y + 236, so it shows beside the neck.
    behind: (fill, x, y) =>
      draw(
        fill,
      )`M${x} ${y - 200}c140 0 176 96 178 214c2 92 10 160 30 222h-416c20-62 28-130 30-222c2-118 38-214 178-214z`,
    before: fringe,
  },
  {
    // Overlapping discs form curls around the head. The face later covers their inner parts.
    behind: (fill, x, y) =>
      [
        [-136, 6],
        [-134, -82],
        [-78, -150],
        [4, -172],
        [84, -146],
        [134, -78],
        [138, 10],
      ]
        .map(([dx, dy]) => disc(x + dx!, y + dy!, 68, fill))
        .join(''),
    before: (fill, x, y) => draw(fill)`M${x - 138} ${y - 30}q10-150 138-150t138 150q-50-60-138-60t-138 60z`,
  },
  { before: (fill, x, y) => disc(x, y - 214, 58, fill) + fringe(fill, x, y) },
  {
    behind: (fill, x, y) =>
      draw(fill)`M${x} ${y - 196}c130 0 172 90 172 200v120q0 40-40 40h-264q-40 0-40-40v-120c0-110 42-200 172-200z`,
    before: (fill, x, y) => draw(fill)`M${x - 140} ${y - 18}v-60q20-100 140-100t140 100v60q-140-50-280 0z`,
  },
]

/**
 * All picks draw on the one generator that `drawArtwork` seeds with the name. Adding, removing or
 * reordering picks can therefore change the portraits of everyone.
 */
export function drawPortrait(name: string, { width, height }: Canvas, { shade, face, random }: ArtworkStyle): string {
  const [x, y] = [width / 2, height * 0.41]
  // Shades of the background, the coat and the initials. The initials lie on the coat, so those
  // two have to contrast.
  const [background, coat, letters] = random.pick([
    [0.7, 0.14, 0.95],
    [0.36, 0.86, 0.05],
    [0.88, 0.4, 1],
    [0.5, 0.04, 0.9],
  ] as const)
  const skin = random.pick(SKIN)
  // The two darkest skin colours only get the first two hair colours.
  const hair = random.pick(SKIN.indexOf(skin) > 2 ? HAIR.slice(0, 2) : HAIR)
  const hairstyle = random.pick(HAIRSTYLES)
  const words = name.split(' ').filter(Boolean)
  // Takes the first and the last word, so three words give two initials. Dropping the first word
  // before looking for the last keeps a single word from counting twice.
  const initials = [words[0], ...words.slice(1).slice(-1)].map(word => word?.charAt(0) ?? '').join('')
  // On a canvas of 1000 by 1000 the face is at 500, 410 and this box spans 350 to 650 across and
  // 740 to 830 down. Its lower corners are about 362 units from the centre, well inside a circle
  // of radius 500.
  const chest = { x: x - 150, y: y + 330, width: 300, height: 90 }
  // Painted from back to front, so the order matters. A hairstyle without `behind` gives
  // undefined, which `join` turns into nothing.
  return [
    draw(shade(background))`M0 0H${width}V${height}H0z`,
    disc(x + random.pick([-110, 110]), y - 30, 350, shade(background - 0.1)),
    hairstyle.behind?.(hair, x, y),
    draw(shade(coat))`M${x - 400} ${height}c0-220 110-300 290-336q110-24 220 0c180 36 290 116 290 336z`,
    draw(skin)`M${x - 66} ${y + 90}h132v150q-66 70-132 0z`,
    `<path fill="#000" fill-opacity=".16" d="M${Math.round(x - 66)} ${Math.round(y + 130)}q66 56 132 0v20q-66 76-132 20z"/>`,
    `<ellipse cx="${Math.round(x)}" cy="${Math.round(y)}" rx="138" ry="168" fill="${skin}"/>`,
    hairstyle.before(hair, x, y),
    typesetTitle(initials, face, chest, { align: 'centre', verticalAlign: 'middle', largest: 84 }).shape(
      shade(letters),
    ),
  ].join('')
}
