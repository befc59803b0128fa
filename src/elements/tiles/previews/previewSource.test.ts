import { beforeEach, expect, test } from 'vitest'
import { appStore } from '../../../base/app/stores/appStore'
import { contentStore } from '../../../base/app/stores/contentStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'
import type { ProfileData } from '../../../base/schemas/profiles'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { type PreviewSource, resolveMoviePreviewSource, resolvePreviewSource } from './previewSource'

registerAdapters()

const film = { _id: 'm1', _contentType: 'Movies', streams: { url: 'film', trailer: 'trailer' } }
const bare = { ...film, streams: { url: 'film', trailer: '' } }
const channel = { _id: 'ch1', _contentType: 'Channels', streams: { urls: { standard_url: 'live' } } }
const course = { _id: 'k1', _contentType: 'Courses' }
const priced = { payperview: { enable: true, currencies: [{ iso3: 'EUR', credits_rented: 2 }] } }
const locked = { parental: { enabled: true } }

const urlAndPosition = (source: PreviewSource) => (typeof source === 'object' ? [source.url, source.progress] : source)

beforeEach(() => {
  profileStore.getState().setProfileStripped({
    id: 'viewer',
    parental: { index: 1 },
    watchings: {
      movies: [{ _id: 'm1', kind: 'scalar', progress: { position: 1200, duration: 6000 } }],
      courses: [{ _id: 'k1', kind: 'children', children: [{ _id: 'l1', position: 90, duration: 600 }] }],
    },
  } as ProfileData)
  const courseNav = { item: course, subItem: { _id: 'l1', streams: { url: 'lesson' } } }
  contentStore.setState({ courseNav } as never)
})

test.each([
  ['a film: its trailer, from the beginning', film, ['trailer', undefined]],
  ['a film without a trailer: the film, from the saved position', bare, ['film', 1200]],
  ['an unpaid film: its trailer', { ...film, ...priced }, ['trailer', undefined]],
  ['an unpaid film without a trailer: nothing', { ...bare, ...priced }, undefined],
  ['a film outside the subscription without a trailer: nothing', { ...bare, upsell: true }, undefined],
  ['a locked film: nothing, not even its trailer', { ...film, ...locked }, undefined],
  ['a series without a trailer: nothing', { ...bare, _contentType: 'Series' }, undefined],
  ['a channel: its live stream', channel, ['live', undefined]],
  ['an unpaid channel: nothing', { ...channel, ...priced }, undefined],
  ['a channel outside the subscription: nothing', { ...channel, upsell: true }, undefined],
  ['a locked channel: the lock', { ...channel, ...locked }, 'locked'],
  ['the open course: its lesson, from the saved position', course, ['lesson', 90]],
  ['another course: nothing', { ...course, _id: 'k2' }, undefined],
])('the preview of %s', async (_, item, expected) => {
  expect(urlAndPosition(await resolvePreviewSource(item as ContentItem))).toEqual(expected)
})

test("a programme above the profile's age level locks its channel", async () => {
  const settings = { agerating: { ratings: [{ name: 'R', type: 'Adults 18+' }] } }
  appStore.setState({ application: { ...appStore.getState().application, settings } } as never)
  expect(await resolvePreviewSource(channel as ContentItem, { p: 'R' } as EpgProgram)).toBe('locked')
})

test('an unfolded poster previews only films, and always from the beginning', async () => {
  const sources = await Promise.all(
    [bare, { ...film, _contentType: 'Series' }].map(item => resolveMoviePreviewSource(item as never)),
  )
  expect(sources.map(urlAndPosition)).toEqual([['film', undefined], undefined])
})
