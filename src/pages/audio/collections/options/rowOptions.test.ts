/*
 * Checks which options a unit offers and where they lead, for an album, an operator's playlist and
 * a podcast. The rows are built with the real adapters and their button configuration, while the
 * stores supply the operator's settings, the user and the catalogue. Each test starts from the
 * same settings, with playlists allowed and favourites not.
 */
import { beforeEach, expect, test } from 'vitest'
import { getContentAdapter } from '../../../../base/app/items/contentAdapters'
import { appStore } from '../../../../base/app/stores/appStore'
import { authStore } from '../../../../base/app/stores/authStore'
import { contentStore } from '../../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { registerAdapters } from '../../../../services/content/adapters/registerAdapters'
import {
  buildAudioRowSavePayload,
  type CollectionUnit,
  canAddAudioRowToPlaylist,
  getInfoAction,
  hasAudioRowOptions,
  previewConfig,
} from './rowOptions'

// Has to run before `rowData`, which looks up the adapter of the collection.
registerAdapters()
/**
 * Allowed favourites could give each row an option by themselves and hide the differences that the
 * tests look for.
 */
const settings = { allow_playlists: true, allow_favorites: false }
beforeEach(() => appStore.getState().setApplication({ settings }))

const album = { _id: 'al', _contentType: 'Albums' } as ContentItem
const playlist = { _id: 'pl', _contentType: 'Playlists' } as ContentItem
const unpaid = { payperview: { enable: true, currencies: [{ credits_rented: 2 }] } }
/**
 * As a playlist entry, the song has an id of its own, 'pl-1'; `item_id` and `parent_id` name the
 * song within its album.
 */
const song = { _id: 'pl-1', item_id: 's1', type: 'song', parent_id: 'al' }
const rowData = (item: CollectionUnit, collection: ContentItem) => ({
  item,
  collection,
  config: getContentAdapter(collection._contentType).uiConfig.audioDetail,
})

test("an entry of the operator's playlist is saved as a unit of its own collection", () => {
  expect(buildAudioRowSavePayload({ _id: 's1' }, album)).toEqual({ type: 'Albums', id: 'al', subId: 's1' })
  // The playlist's own ids, 'pl' and 'pl-1', must not end up in the saved target.
  expect(buildAudioRowSavePayload(song, playlist)).toEqual({ type: 'Albums', id: 'al', subId: 's1' })
  const episode = { _id: 'pl-2', item_id: 'e1', type: 'episode', parent_id: 'po' }
  expect(buildAudioRowSavePayload(episode, playlist)).toEqual({ type: 'Podcasts', id: 'po', subId: 'e1' })
})

test('a row only offers options that are possible', () => {
  // Without `parent_id` it is unknown which album the song belongs to, so it can be neither saved
  // nor opened.
  const orphan = { _id: 'pl-3', item_id: 's9', type: 'song' }
  const rows = [rowData({ _id: 's1' }, album), rowData(song, playlist), rowData(orphan, playlist)]
  expect(rows.map(canAddAudioRowToPlaylist)).toEqual([true, true, false])
  expect(rows.map(row => getInfoAction(row) !== undefined)).toEqual([false, true, false])
  expect(rows.map(row => hasAudioRowOptions(row, true))).toEqual([true, true, false])
})

test('without an account, a row offers its trailer unless that needs the parental code', () => {
  // Favourites are allowed here, but there is no profile to store them in, so they don't count as
  // an option.
  appStore.getState().setApplication({ settings: { ...settings, allow_favorites: true } })
  const podcast = { _id: 'po', _contentType: 'Podcasts' } as ContentItem
  const hasOptions = (item: CollectionUnit, collection = podcast) => {
    const row = rowData(item, collection)
    return hasAudioRowOptions({ ...row, config: previewConfig(row.config!, collection) }, true)
  }
  // Downloads are allowed too, yet the preview removes that button, so the trailer alone decides
  // the result.
  const episode = { _id: 'e1', streams: { trailer: 'https://cdn/e1.m3u8', allow_downloads: true } }
  expect(hasOptions(episode)).toBe(true)
  expect(hasOptions({ _id: 'e2' })).toBe(false)
  expect(hasOptions(episode, { ...podcast, parental: { enabled: true } } as ContentItem)).toBe(false)
  expect(hasOptions(song, playlist)).toBe(false)
})

test('units of an unpaid collection can neither be saved to a playlist nor opened', () => {
  const row = rowData(song, { ...playlist, ...unpaid } as ContentItem)
  expect([canAddAudioRowToPlaylist(row), getInfoAction(row)]).toEqual([false, undefined])
})

test('an entry of a playlist doesn’t lead to an album that the profile may not see', () => {
  const ended = { schedules: [{ iso3: 'NLD', start: '', end: '1' }] }
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
  // The album must be in the store: one that isn't listed is represented by its id alone, without
  // the schedule that hides it.
  contentStore.setState({ albumsListFlat: new Map([['al', { ...album, releaseschedules: ended } as ContentItem]]) })
  expect(getInfoAction(rowData(song, playlist))).toBeUndefined()
})
