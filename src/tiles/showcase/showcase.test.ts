/*
 * Checks the pure helpers behind several kinds of tiles: the geometry of a top ten, the size of
 * promo artwork, the choice of a picture and the line of genres.
 */
import { expect, test } from 'vitest'
import { buildGenreLine } from '../texts/genreLine'
import { resolveMixedImage } from './mixedImage'
import { promoArtwork } from './promoArtwork'
import { rankGeometry } from './rank'

// Places count from 0, so the tile widens from index 9, the tenth, where the figure gets a second
// digit. Its `right` stays the same.
test.each([
  [0, 212.9],
  [9, 255.46],
  [10, 255.46],
])('the tile at place %i of a top ten is %f wide with its figure', (index, width) => {
  const { container, figure } = rankGeometry({ elementWidth: 177.78, contentWidth: 177.78, contentHeight: 100 }, index)
  expect(container.width).toBeCloseTo(width, 1)
  expect(figure.right).toBeCloseTo(172.44, 1)
})

// The height is 105 less an inset of 6 on both sides. Shapes are case-sensitive: "Widescreen"
// falls back to a square, like a missing one.
test.each([
  ['widescreen', 165],
  ['poster', 62],
  ['Widescreen', 93],
  [undefined, 93],
])('promo artwork of the shape %s is %i wide', (shape, width) => {
  expect(promoArtwork(105, shape)).toMatchObject({ inset: 6, height: 93, width })
})

// An address ending in "null" is passed over as missing. A logo serves a Widescreen tile but not a
// Square one.
test.each([
  ['Rectangle', { poster: 'file://null', widescreen: 'wide', background: 'back' }, 'wide'],
  ['Round', { poster: 'poster', square: 'square' }, 'square'],
  ['Widescreen', { logo: 'logo' }, 'logo'],
  ['Square', { logo: 'logo' }, ''],
] as const)('a %s among mixed items takes of %j "%s"', (shape, images, picture) => {
  expect(resolveMixedImage(images, shape)).toBe(picture)
})

test('genres are named in the language, in English or as first written; empty ones do not count', () => {
  const [german, english, french] = ['Deutsch', 'English', 'Français'].map(l => (t: string) => ({ l, t }))
  const genres = [
    [],
    [german!('')],
    [english!('Comedy'), german!('Komödie')],
    [french!('Drame'), english!('Drama')],
    [french!('Polar')],
  ]
  // Two names is the default limit, and the empty genres use up none of it; a limit of 3 lets
  // "Polar" in.
  expect(buildGenreLine(genres, 'Deutsch')).toBe('Komödie • Drama')
  expect(buildGenreLine(genres, 'Deutsch', 3)).toBe('Komödie • Drama • Polar')
})
