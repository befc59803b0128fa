import { expect, test } from 'vitest'
import { subtitleStyle } from '../../services/player/media/subtitles'
import { fontOf } from './textStyle'

test.each([
  ['Roboto', undefined, 'Roboto-Regular', undefined],
  ['Roboto', 500, 'Roboto-Regular', 500],
  ['Roboto', 'bold', 'Roboto-Bold', 'normal'],
  ['Roboto', '700', 'Roboto-Bold', 'normal'],
  // Abel has no bold file, and mustn't be replaced by another font.
  ['Abel', 'bold', 'Abel-Regular', 'bold'],
])('%s in the weight %s uses the font file %s', (family, weight, file, fontWeight) => {
  expect(fontOf(family, weight)).toEqual({ fontFamily: `${file}, sans-serif`, fontWeight })
})

test('subtitles find the same font file as other texts', () => {
  const look = subtitleStyle({ fontFamily: 'Oswald', backgroundColor: '', fontColor: '', fontSize: '', edgeStyle: '' })
  expect(look.fontFamily.split(', ')[0]).toBe(fontOf('Oswald').fontFamily.split(', ')[0])
})
