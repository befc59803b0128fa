/*
 * Checks the drawings by examining the SVG text, without rendering it. The lettering tests
 * calculate the position of each letter from the path and compare it with the box. The artwork
 * tests draw whole images from the real data files, and look at whether they are repeatable, how
 * long they are and whether broken values got into them. The typefaces and genres therefore have
 * to exist in the data folder.
 */
import { expect, test } from 'vitest'
import { readData } from '../files'
import { drawArtwork } from './artwork'
import { findImageSubject, registerImageSubject } from './imageSubjects'
import { type Typeface, typesetTitle } from './lettering'

const readTypeface = (name: string) => readData<Typeface>(`lettering/${name}.json`)

// Reads the position and the scale of each letter from an SVG path.
function readLetters(path: string) {
  // The whole match becomes NaN and is skipped.
  const [, x, y, scale] = /translate\(([\d.-]+) ([\d.-]+)\)scale\(([\d.]+)\)/.exec(path)!.map(Number)
  // `typesetTitle` writes an absolute M for the start of each letter on its baseline, and the
  // outline follows. The pattern relies on outlines that begin with a lower-case m.
  return [...path.matchAll(/M(-?\d+) (-?\d+)m/g)].map(([, left, line]) => ({
    x: x! + Number(left) * scale!,
    y: y! + Number(line) * scale!,
    scale: scale!,
  }))
}

test.each(['plain', 'round', 'serif', 'tall'])('titles in the typeface %s fit into their box', async name => {
  const typeface = await readTypeface(name)
  const box = { x: 80, y: 100, width: 800, height: 400 }
  // A short title that reaches the size limit, a single word that can't be broken, and a title
  // that needs several lines.
  const titles = ['Ash', 'Counterintelligence', 'The Long Way to the Lighthouse and Back Again in Nineteen Short Days']
  for (const title of titles) {
    for (const align of ['left', 'centre'] as const) {
      const set = typesetTitle(title, typeface, box, { align, verticalAlign: 'bottom', largest: 200 })
      const letters = readLetters(set.shape('#fff'))
      // Spaces have no outline, so they leave no M in the path.
      expect(letters).toHaveLength(title.replaceAll(' ', '').length)
      // The box ends at 100 + 400 = 500, where a title aligned to the bottom has to end.
      expect(set.top + set.height).toBeCloseTo(500)
      for (const { x, y, scale } of letters) {
        // The box spans 80 to 880 across and 100 to 500 down. The limits are slightly wider,
        // because positions in the path are rounded.
        expect(x).toBeGreaterThanOrEqual(79)
        expect(x + 200 * scale).toBeLessThan(890)
        expect(y - typeface.capHeight * scale).toBeGreaterThan(97)
        expect(y).toBeLessThan(502)
      }
    }
  }
})

test('characters that the typeface lacks lose their accent', async () => {
  const typeface = await readTypeface('plain')
  const shapeOf = (title: string) =>
    typesetTitle(
      title,
      typeface,
      { x: 0, y: 0, width: 800, height: 400 },
      { align: 'left', verticalAlign: 'top', largest: 200 },
    ).shape('')
  expect(shapeOf('Ōkami')).toBe(shapeOf('Okami'))
  // Characters without a glyph or a base letter are left out, so markup in a title can't get into
  // the SVG this way.
  expect(shapeOf('<b>')).toBe(shapeOf('b'))
  // If no character is left, there is no line to measure, but the transform still needs finite
  // numbers.
  expect(shapeOf('東京')).not.toMatch(/NaN|Infinity/)
})

test('a title always gets the same image, and other titles get other images', async () => {
  const draw = (title: string) =>
    drawArtwork({ title, genre: 'Drama', kind: 'title' }, 'background', { width: 320, height: 180, blur: 0 })
  expect(await draw('Harbour')).toBe(await draw('Harbour'))
  // The genre is the same for all, so the differences have to come from the title.
  const drawings = await Promise.all(Array.from({ length: 30 }, (_, index) => draw(`Title ${index}`)))
  expect(new Set(drawings).size).toBe(30)
})

test('an extremely thin image is a small drawing', async () => {
  // For 3840 by 1 the scale is 1000, which would give a canvas 3,840,000 units wide.
  // `MAX_CANVAS_SIDE` cuts it to 8000 by 1000, which keeps the number of shapes down.
  for (const size of [
    { width: 3840, height: 1 },
    { width: 1, height: 3840 },
  ]) {
    for (const genre of ['Thriller', 'Adventure', 'Kids']) {
      const strip = await drawArtwork({ title: 'Harbour', genre, kind: 'title' }, 'background', { ...size, blur: 0 })
      expect(strip.length).toBeLessThan(100_000)
    }
  }
})

test('an image shows what is registered for its name, otherwise the words of the name', () => {
  // The registration lasts for the rest of this test file, so other tests shouldn't use this name.
  registerImageSubject('m901', { title: 'Harbour', genre: 'Drama', kind: 'title' })
  expect(findImageSubject('m901', 'title')).toEqual({ title: 'Harbour', genre: 'Drama', kind: 'title' })
  // A small word keeps its lower case, except at the start.
  expect(findImageSubject('the-night-of-the-train', 'title').title).toBe('The Night of the Train')
})

test('every genre can be drawn', async () => {
  const genres = Object.keys(await readData<object>('artwork.json'))
  for (const genre of genres) {
    for (const title of ['Ash', 'The Long Way to the Lighthouse and Back Again', '<script>', 'Ōkami 7']) {
      // At a width of 200 a poster isn't key art, so this covers the variant "poster" itself.
      const drawing = await drawArtwork({ title, genre, kind: 'title' }, 'poster', { width: 200, height: 300, blur: 0 })
      // A missing value in a template string would show up as "undefined" or NaN.
      expect(drawing).not.toMatch(/NaN|undefined|Infinity|<script/)
    }
  }
})
