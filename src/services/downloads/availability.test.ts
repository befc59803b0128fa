import { expect, onTestFinished, test, vi } from 'vitest'
import { stubPlatform } from '../../base/app/deployment/platform.fixture'

stubPlatform('android')
const { registryStore, taskKey } = await import('./registry')
const { appStore } = await import('../../base/app/stores/appStore')
const { hasAnyDownloadableEpisode, isDownloadAvailable, delistedDownloads } = await import('./availability')
vi.unstubAllGlobals()

const streams = { allow_downloads: true }
const film = { _id: 'film', streams }
const series = { _id: 'series', seasons: [{ episodes: [{ _id: 'episode' }] }] }

function setDownloads(...ids: string[]): void {
  const tasks = ids.map(id => ({
    ...{ id, type: 'Movies', owner: '', profiles: ['one'], status: 'error' as const, addedAt: 1, files: [] },
  }))
  registryStore.setState({ tasks, byKey: new Map(tasks.map(task => [taskKey(task), task])) })
}

test.each<[what: string, wanted: Partial<Parameters<typeof isDownloadAvailable>[0]>, isOffered: boolean]>([
  ['a film', { mediaCollection: film, mediaAsset: film }, true],
  ['a film without a connection', { mediaCollection: film, mediaAsset: film, connected: false }, false],
  ['a film outside the subscription', { mediaCollection: { ...film, upsell: true } as never, mediaAsset: film }, false],
  ['a film that may no longer be downloaded', { mediaCollection: film, mediaAsset: { _id: 'film' } }, false],
  ['a series without a connection', { mediaCollection: series as never, batchDownload: true, connected: false }, false],
])('the download button for %s is always shown if the device has a copy', (_, wanted, isOffered) => {
  const request = { mediaCollection: null, connected: true, ...wanted }
  setDownloads()
  expect(isDownloadAvailable(request)).toBe(isOffered)
  setDownloads('film', 'episode')
  expect(isDownloadAvailable(request)).toBe(true)
  expect(hasAnyDownloadableEpisode(series.seasons)).toBe(true)
})

test('nothing new can be downloaded if the operator has disabled downloads', () => {
  setDownloads()
  appStore.setState({ application: { settings: { allow_downloads: false } } })
  onTestFinished(() => appStore.setState({ application: {} }))
  expect(isDownloadAvailable({ mediaCollection: film, mediaAsset: film, connected: true })).toBe(false)
  expect(isDownloadAvailable({ mediaCollection: series as never, batchDownload: true, connected: true })).toBe(false)
  expect(hasAnyDownloadableEpisode([{ episodes: [film] }])).toBe(false)
  setDownloads('film')
  expect(isDownloadAvailable({ mediaCollection: film, mediaAsset: film, connected: true })).toBe(true)
})

test('downloaded episodes that their series no longer lists are found', () => {
  setDownloads('episode', 'old episode', 'film')
  const ofSeries = registryStore
    .getState()
    .tasks.map(task => (task.id === 'film' ? task : { ...task, parentId: 'series' }))
  registryStore.setState({ tasks: ofSeries })
  expect(delistedDownloads(series as never)).toEqual(['old episode'])
  // Without any listed episodes, nothing counts as delisted.
  expect(delistedDownloads({ _id: 'series' })).toEqual([])
})
