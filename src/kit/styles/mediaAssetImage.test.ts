import { createElement } from 'react'
import { renderToString } from 'react-dom/server'
import { expect, test, vi } from 'vitest'

vi.mock('../../base/app/items/storagePrefix', () => ({
  getCorrectStoragePrefix: ({ imageUrl, width, height, aspectRatio, blur }: Record<string, unknown>) =>
    `${imageUrl} ${width}x${height} ${aspectRatio ?? ''}${blur ? ' blurred' : ''}`,
}))

import { registerContentType } from '../../base/app/items/contentAdapters'
import type { RailTypeInternal } from '../../base/app/items/railTypes'
import { type MediaAsset, mediaAssetImage, useMediaAssetImage } from './mediaAssetImage'

const film = { _contentType: 'Movies', images: { poster: 'p', widescreen: 'w', background: 'b', square: 's' } }
const channel = {
  _contentType: 'Channels',
  images: { square: 's' },
  interactivetv: { preview_enabled: true },
  streams: { urls: { standard_url: 'https://tv/one/index.m3u8' } },
}
const now = { s: 1000 }

const show = (data: MediaAsset | undefined, tileType: RailTypeInternal, screen = 'Home') =>
  mediaAssetImage({ data, tileType, sizing: { imageWidth: 100, imageHeight: 50 } }, screen)

test.each<[string, MediaAsset | undefined, RailTypeInternal, string, string?]>([
  ['a poster tile', film, 'Rectangle', 'p 100x50 2:3'],
  ['a widescreen tile', film, 'Widescreen', 'w 100x50 16:9'],
  ['a banner, which has no fixed aspect ratio', film, 'Banner', 'w 100x50 '],
  ['a film on the screen of recordings', film, 'Widescreen', 'w 100x50 16:9', 'Recordings'],
  [
    'an item whose widescreen image is stored as missing',
    { images: { widescreen: 'file://null', square: 's' } },
    'Player',
    's 100x50 16:9',
  ],
  ['a round tile', film, 'Round', 's 60x60 1:1'],
  ['a square tile', film, 'Square', 's 100x50 1:1'],
  ['a channel logo, which needs a margin', channel, 'Square', 's 80x40 1:1'],
  ['a film on the screen of channels', film, 'Square', 's 80x40 1:1', 'Channels'],
  [
    'an item without a poster, which shows another image blurred',
    { images: { poster: '', tile: 't' } },
    'Rectangle',
    't 100x50 2:3 blurred',
  ],
  ['a genre', film, 'Genre', 'w 100x50  blurred'],
  ['an item without any image', { images: { poster: 'file://null' } }, 'Rectangle', ''],
  ['a missing item', undefined, 'Widescreen', ''],
  ['the logo of a provider', { _provider: true, images: { square: 'logo.png' } }, 'Square', 'logo.png'],
  ['a provider without a logo', { _provider: true, images: { poster: 'p' } }, 'Square', ''],
  ['a short', { ...film, _contentType: 'Shorts' }, 'Widescreen', 'b 100x50 16:9'],
  [
    'a channel with an image of its current programme',
    { ...channel, program: { m: 'http://p.jpg' } },
    'Widescreen',
    'http://p.jpg 100x50 16:9',
  ],
  [
    'a channel whose programme has no valid image URL',
    { ...channel, interactivetv: undefined, program: { m: 'see https://p.jpg' } },
    'Widescreen',
    's 100x50 16:9',
  ],
  ['a channel without previews', { ...channel, interactivetv: undefined, program: now }, 'Widescreen', 's 100x50 16:9'],
])('the image URL suits %s', (_, data, tileType, imageUrl, screen) => {
  expect(show(data, tileType, screen)).toMatchObject({ imageUrl, isFallback: imageUrl.endsWith('blurred') })
})

test('a channel shows the current programme, a camera the current minute, a recording its beginning', () => {
  expect(show({ ...channel, program: now }, 'Widescreen').imageUrl).toContain('https://tv/one/preview.jpg?t=1000')
  vi.useFakeTimers({ now: 7_259_000 })
  expect(show({ ...channel, _contentType: 'Cams' }, 'Widescreen').imageUrl).toContain('preview.jpg?t=7200 ')
  vi.useRealTimers()
  const recording = { ...channel, _contentType: 'Recordings', program: now }
  expect(show(recording, 'Widescreen', 'Recordings').imageUrl).toContain('https://tv/one/1000.jpg')
})

test('a top ten tile shows the image that suits its type', () => {
  registerContentType({
    type: 'Movies',
    playerRoute: 'Movie_Player',
    aliases: [],
    uiConfig: { top10ImageVariant: 'poster' },
  } as unknown as Parameters<typeof registerContentType>[0])
  expect(show(film, 'Top10').imageUrl).toBe('p 100x50 2:3')
  expect(show({ ...film, _contentType: 'Series' }, 'Top10').imageUrl).toBe('w 100x50 16:9')
})

function Urls({ image }: { image: string }) {
  const sizing = { imageWidth: 100, imageHeight: 50 }
  const data = { images: { poster: image, background: image } }
  const { getPosterUrl, getBackdropUrl } = useMediaAssetImage({ data, sizing, tileType: 'Square' })
  return `${getPosterUrl(sizing)}|${getBackdropUrl(sizing)}`
}

test.each([
  ['p', 'p 100x50 2:3|p 100x50 16:9'],
  ['file://null', '|'],
])('the poster and the backdrop "%s" have the URLs "%s"', (image, urls) => {
  expect(renderToString(createElement(Urls, { image }))).toBe(urls)
})
