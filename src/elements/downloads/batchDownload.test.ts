import { expect, test } from 'vitest'
import { batchStateOf } from '../../services/downloads/batchStatus'
import { type DownloadStatus, type DownloadTask, registryStore, taskKey } from '../../services/downloads/registry'
import { groupRowsForBatch, rowsToDownload } from './usePlaylistBatchDownload'

test.each<[statuses: string, status: string, downloaded: number]>([
  ['', 'none', 0],
  ['done done', 'done', 2],
  ['done done loading false', 'loading', 2],
  ['done idle queued', 'loading', 1],
  ['done queued', 'queued', 1],
  ['done error', 'partial', 1],
  ['error false', 'none', 0],
])('downloads with the statuses "%s" have the common status "%s"', (statuses, expected, downloaded) => {
  const list = statuses.split(' ').filter(Boolean) as DownloadStatus[]
  const { downloadAllStatus, downloadProgress } = batchStateOf(list)
  expect([downloadAllStatus, downloadProgress.downloaded, downloadProgress.total]).toEqual([
    expected,
    downloaded,
    list.length,
  ])
})

test('the units of a playlist are grouped by the type and title that they belong to, in the order of their rows', () => {
  const row = (type: string, id: string, parent: string) => ({ id, type, unit: { _id: id }, parent: { _id: parent } })
  const rows = [row('Albums', 's1', 'a'), row('Podcasts', 'e1', 'p'), row('Albums', 's2', 'a'), row('Radios', 'r', 'r')]
  const groups = groupRowsForBatch(rows)
  expect(groups.map(({ contentType, items }) => [contentType, ...items.map(one => one.mediaAsset._id)])).toEqual([
    ['Music', 's1', 's2'],
    ['Podcasts', 'e1'],
  ])
})

test('a playlist only downloads what is paid for, and still lists what is on the device', () => {
  const task: DownloadTask = {
    ...{ id: 'held', type: 'Albums', owner: '', profiles: ['a1'], status: 'done', addedAt: 1, files: [] },
  }
  registryStore.setState({ tasks: [task], byKey: new Map([[taskKey(task), task]]) })
  const sold = { _id: 'sold', payperview: { enable: true, currencies: [{ credits_rented: 3 }] } }
  const row = (id: string, parent: object) => ({
    ...{ id, type: 'Albums', unit: { _id: id, streams: { allow_downloads: true } } },
    parent: { _id: 'free', ...parent } as never,
  })
  const rows = [row('free', {}), row('dear', sold), row('other tier', { upsell: {} }), row('held', sold)]
  expect(rowsToDownload(rows).map(({ id }) => id)).toEqual(['free', 'held'])
})
