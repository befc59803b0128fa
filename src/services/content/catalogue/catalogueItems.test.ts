import { expect, test } from 'vitest'
import { contentStore } from '../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { registerAdapters } from '../adapters/registerAdapters'
import { refreshFromCatalogue } from './catalogueItems'

registerAdapters()

const film = (server: string, more: object) =>
  ({
    _id: 'f',
    _contentType: 'Movies',
    streams: { url: `https://${server}.test/f.m3u8` },
    ...more,
  }) as unknown as ContentItem

test('a film that a page has held for days plays with the current URL and price, and keeps its details', () => {
  const held = film('old', { images: { background: 'wide.jpg' }, translations: [{ l: 'en', t: 'Film', d: 'Long' }] })
  const current = film('new', { images: { poster: 'p.jpg' }, upsell: true, translations: [{ l: 'en', t: 'Film' }] })
  contentStore.setState({ moviesListFlat: new Map([['f', current]]) })
  const { images, translations } = held
  expect(refreshFromCatalogue('Movies', held)).toMatchObject({
    images,
    translations,
    upsell: true,
    streams: current.streams,
  })
  contentStore.setState({ moviesListFlat: new Map() })
  expect(refreshFromCatalogue('Movies', held)).toBe(held)
})
