import { expect, test } from 'vitest'
import { buildGenreLine } from '../texts/genreLine'
import { resolveMixedImage } from './mixedImage'
import { promoArtworkGeometry } from './promoArtworkGeometry'
import { rankGeometry } from './rank'

test.each([
  [0, 212.9],
  [9, 255.46],
  [10, 255.46],
])('the top-ten tile at index %i is %f wide, including its number', (index, width) => {
  const { container, figure } = rankGeometry({ contentWidth: 177.78, contentHeight: 100 }, index)
  expect(container.width).toBeCloseTo(width, 1)
  expect(figure.right).toBeCloseTo(172.44, 1)
})

test.each([
  ['widescreen', 165],
  ['poster', 62],
  ['Widescreen', 93],
  [undefined, 93],
])('promo artwork of the shape %s is %i wide', (shape, width) => {
  expect(promoArtworkGeometry(105, shape)).toMatchObject({ inset: 6, height: 93, width })
})

test.each([
  ['Rectangle', { poster: 'file://null', widescreen: 'wide', background: 'back' }, 'wide'],
  ['Round', { poster: 'poster', square: 'square' }, 'square'],
  ['Widescreen', { logo: 'logo' }, 'logo'],
  ['Square', { logo: 'logo' }, ''],
] as const)('among mixed items, one with the shape %s and the images %j shows "%s"', (shape, images, expected) => {
  expect(resolveMixedImage(images, shape)).toBe(expected)
})

test('genre names fall back to English, then to the first language, and empty names are left out', () => {
  const [german, english, french] = ['Deutsch', 'English', 'Français'].map(l => (t: string) => ({ l, t }))
  const genres = [
    [],
    [german!('')],
    [english!('Comedy'), german!('Komödie')],
    [french!('Drame'), english!('Drama')],
    [french!('Polar')],
  ]
  expect(buildGenreLine(genres, 'Deutsch')).toBe('Komödie • Drama')
  expect(buildGenreLine(genres, 'Deutsch', 3)).toBe('Komödie • Drama • Polar')
})
