import { expect, onTestFinished, test, vi } from 'vitest'
import { stubPlatform } from '../../app/deployment/platform.fixture'

stubPlatform('android')
const { registryStore, taskKey } = await import('./registry')
const { appStore } = await import('../../app/stores/appStore')
const { hasAnyDownloadableEpisode, isDownloadAvailable, delistedDownloads } = await import('./availability')
vi.unstubAllGlobals()

const streams = { allow_downloads: true }
const film = { _id: 'film', streams }
const series = { _id: 'series', seasons: [{ episodes: [{ _id: 'episode' }] }] }

function hold(...ids: string[]): void {
  const tasks = ids.map(id => ({
    ...{ id, type: 'Movies', owner: '', profiles: ['one'], status: 'error' as const, addedAt: 1, files: [] },
  }))
  registryStore.setState({ tasks, byKey: new Map(tasks.map(task => [taskKey(task), task])) })
}

test.each<[what: string, wanted: Partial<Parameters<typeof isDownloadAvailable>[0]>, isOffered: boolean]>([
  ['a film', { mediaCollection: film, mediaAsset: film }, true],
  ['a film without a connection', { mediaCollection: film, mediaAsset: film, connected: false }, false],
  ['a film of another package', { mediaCollection: { ...film, upsell: true } as never, mediaAsset: film }, false],
  ['a film that may no longer be downloaded', { mediaCollection: film, mediaAsset: { _id: 'film' } }, false],
  ['a series without a connection', { mediaCollection: series as never, batchDownload: true, connected: false }, false],
])('%s has its button, and always while the device holds it', (_, wanted, isOffered) => {
  const asked = { mediaCollection: null, connected: true, ...wanted }
  hold()
  expect(isDownloadAvailable(asked)).toBe(isOffered)
  hold('film', 'episode')
  expect(isDownloadAvailable(asked)).toBe(true)
  expect(hasAnyDownloadableEpisode(series.seasons)).toBe(true)
})

test('nothing new is downloaded where the operator has switched downloads off', () => {
  hold()
  appStore.setState({ application: { settings: { allow_downloads: false } } })
  onTestFinished(() => appStore.setState({ application: {} }))
  expect(isDownloadAvailable({ mediaCollection: film, mediaAsset: film, connected: true })).toBe(false)
  expect(isDownloadAvailable({ mediaCollection: series as never, batchDownload: true, connected: true })).toBe(false)
  expect(hasAnyDownloadableEpisode([{ episodes: [film] }])).toBe(false)
  hold('film')
  expect(isDownloadAvailable({ mediaCollection: film, mediaAsset: film, connected: true })).toBe(true)
})

test('episodes that have left their series are still known to be on the device', () => {
  hold('episode', 'old episode', 'film')
  const ofSeries = registryStore
    .getState()
    .tasks.map(task => (task.id === 'film' ? task : { ...task, parentId: 'series' }))
  registryStore.setState({ tasks: ofSeries })
  expect(delistedDownloads(series as never)).toEqual(['old episode'])
  // The catalogue names no episodes.
  expect(delistedDownloads({ _id: 'series' })).toEqual([])
})
