import { expect, test } from 'vitest'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { isTransparentColor } from './rowGeometry'
import { buildAudioRowMeta, getAudioArtistLink } from './rowTexts'

test.each([
  [undefined, true],
  [' Transparent ', true],
  ['#FFF0', true],
  ['#12345600', true],
  ['rgba(1, 2, 3, 0.0)', true],
  ['hsla(1,2%,3%, 0)', true],
  ['#000', false],
  ['#ff00f0', false],
  ['#12345610', false],
  ['rgb(0,0,0)', false],
  ['rgba(0,0,0,0.5)', false],
])('the colour %s is transparent: %s', (color, isTransparent) => {
  expect(isTransparentColor(color)).toBe(isTransparent)
})

test.each([
  [{ release_date: new Date(2024, 2, 5).getTime() / 1000, duration: 3725 }, undefined, 'Mar 5 · 1h 2m'],
  [{ release_date: 0, duration: '3:45' }, undefined, '3:45'],
  [{ release_date: 'soon', duration: '', parent_name: ' Night Bus ' }, 'parent_name', 'Night Bus'],
  [{ duration: 45 }, 'parent_name', '45s'],
  [{}, 'parent_name', ''],
])('the meta line of %o', (item, field, line) => {
  expect(buildAudioRowMeta({ _id: 'x', ...item }, field)).toBe(line)
})

test('only a collection with a creator links to a creator’s page', () => {
  const linkOf = (item: object) => getAudioArtistLink(item as ContentItem)
  expect(linkOf({ _contentType: 'Podcasts', creator: 'Ann' })).toEqual({
    person: { _id: '', name: 'Ann', image: '' },
    source: 'hosts',
  })
  expect(linkOf({ _contentType: 'Albums', artist: '' })).toBeNull()
  expect(linkOf({ _contentType: 'Playlists', author: 'Ann' })).toBeNull()
})
