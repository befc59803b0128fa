import { expect, test } from 'vitest'
import { contentStore } from '../../app/stores/contentStore'
import type { ContentItem } from '../../schemas/contentItem'
import { registerAdapters } from '../adapters/registerAdapters'
import { refreshFromCatalogue } from './catalogueItems'

registerAdapters()

const film = (host: string, more: object) =>
  ({
    _id: 'f',
    _contentType: 'Movies',
    streams: { url: `https://${host}.test/f.m3u8` },
    ...more,
  }) as unknown as ContentItem

test('a film that a page has held for days plays at its address and price of today, with what its details say', () => {
  const held = film('old', { images: { background: 'wide.jpg' }, translations: [{ l: 'en', t: 'Film', d: 'Long' }] })
  const today = film('new', { images: { poster: 'p.jpg' }, upsell: true, translations: [{ l: 'en', t: 'Film' }] })
  contentStore.setState({ moviesListFlat: new Map([['f', today]]) })
  const { images, translations } = held
  expect(refreshFromCatalogue('Movies', held)).toMatchObject({
    images,
    translations,
    upsell: true,
    streams: today.streams,
  })
  contentStore.setState({ moviesListFlat: new Map() })
  expect(refreshFromCatalogue('Movies', held)).toBe(held)
})
