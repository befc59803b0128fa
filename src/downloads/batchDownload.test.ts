import { expect, test } from 'vitest'
import { batchStateOf } from './service/batchStatus'
import type { DownloadStatus } from './service/registry'
import { groupRowsForBatch } from './usePlaylistBatchDownload'

test.each<[statuses: string, status: string, downloaded: number]>([
  ['', 'none', 0],
  ['done done', 'done', 2],
  ['done done loading false', 'loading', 2],
  ['done idle queued', 'loading', 1],
  ['done queued', 'queued', 1],
  ['done error', 'partial', 1],
  ['error false', 'none', 0],
])('downloads that are "%s" are together "%s"', (statuses, expected, downloaded) => {
  const list = statuses.split(' ').filter(Boolean) as DownloadStatus[]
  const { downloadAllStatus, downloadProgress } = batchStateOf(list)
  expect([downloadAllStatus, downloadProgress.downloaded, downloadProgress.total]).toEqual([
    expected,
    downloaded,
    list.length,
  ])
})

test('a playlist is ordered by type and title, in the order of its rows', () => {
  const row = (type: string, id: string, parent: string) => ({ id, type, unit: { _id: id }, parent: { _id: parent } })
  const rows = [row('Albums', 's1', 'a'), row('Podcasts', 'e1', 'p'), row('Albums', 's2', 'a'), row('Radios', 'r', 'r')]
  const groups = groupRowsForBatch(rows)
  expect(groups.map(({ contentType, items }) => [contentType, ...items.map(one => one.mediaAsset._id)])).toEqual([
    ['Music', 's1', 's2'],
    ['Podcasts', 'e1'],
  ])
})
