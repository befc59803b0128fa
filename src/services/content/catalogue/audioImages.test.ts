import { beforeAll, expect, test } from 'vitest'
import { registerContentType } from '../../../base/app/items/contentAdapters'
import { getTypeConfig } from '../../../base/app/items/contentTypes'
import { stubStorage } from '../storage.fixture'
import { type AudioImageRequest, audioSlotShape, resolveAudioImage } from './audioImages'

const podcasts = {
  itemFields: ['square', 'widescreen'],
  collectionFields: ['square', 'poster'],
  defaultShape: 'square',
  shapeByContext: { 'next-episode': 'widescreen' },
}
const feeds = { itemFields: ['thumbnail'], collectionFields: ['square'], defaultShape: 'widescreen' }
const register = (type: string, audioImage?: object) =>
  registerContentType({
    type,
    aliases: [],
    playerRoute: type,
    config: getTypeConfig(type),
    uiConfig: { audioImage },
  } as never)

beforeAll(() => {
  stubStorage()
  register('Podcasts', podcasts)
  register('RSSFeeds', feeds)
  register('Movies')
})

const poster = { images: { poster: 'cover.jpg' } }
const square = { images: { square: 'cover.jpg' } }
const wide = { images: { widescreen: 'still.jpg' } }

type Case = [string, Partial<AudioImageRequest>, { fileName?: string; size?: string; shape: string; blur: boolean }]

test.each<Case>([
  [
    "an episode's own image",
    { context: 'next-episode', item: wide, collection: square },
    { fileName: 'still.jpg', size: 'w=320&h=180', shape: 'widescreen', blur: false },
  ],
  [
    'the cover for an episode without an image',
    { context: 'main-cover', item: {}, collection: square },
    { fileName: 'cover.jpg', size: 'w=320&h=320', shape: 'square', blur: false },
  ],
  ['no cover in a list', { context: 'list-tile', item: {}, collection: square }, { shape: 'square', blur: false }],
  [
    'a poster in a square slot is blurred, and keeps its shape',
    { context: 'main-cover', collection: poster, width: 64, blur: 20 },
    { fileName: 'cover.jpg', size: 'w=21&h=32', shape: 'square', blur: true },
  ],
  [
    'the background',
    { context: 'player-bg', collection: square },
    { fileName: 'cover.jpg', shape: 'square', blur: true },
  ],
  [
    'the background in its own shape',
    { context: 'player-bg', collection: square, preserveAspect: true },
    { fileName: 'cover.jpg', size: 'w=320&f', shape: 'square', blur: false },
  ],
  [
    "a feed item's thumbnail",
    { type: 'RSSFeeds', context: 'list-tile', item: { thumbnail: 'https://feed/x.jpg' } },
    { fileName: encodeURIComponent('https://feed/x.jpg'), shape: 'widescreen', blur: false },
  ],
  [
    'a type without audio',
    { type: 'Movies', context: 'main-cover', collection: square },
    { fileName: 'cover.jpg', size: 'w=320&h=320', shape: 'square', blur: false },
  ],
  ['no type', { type: undefined, context: 'backdrop', collection: square }, { shape: 'square', blur: true }],
])('the right image is chosen: %s', (_, request, { fileName = '', size = '', shape, blur }) => {
  const image = resolveAudioImage({ type: 'Podcasts', context: 'main-cover', width: 320, ...request })
  expect(image).toMatchObject({ shape, blur })
  expect(image.uri).toContain(fileName)
  expect(image.uri).toContain(size)
  if (!fileName) expect(image.uri).toBe('')
})

test('the shape of an image slot is known before its image', () => {
  expect(audioSlotShape('Podcasts', 'next-episode')).toBe('widescreen')
  expect(audioSlotShape('RSSFeeds', 'mini-thumb')).toBe('widescreen')
  expect(audioSlotShape('Movies', 'list-tile')).toBe('square')
})
