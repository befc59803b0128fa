import { expect, test, vi } from 'vitest'
import { registerAdapters } from '../content/adapters/registerAdapters'
import { formatDownloadsByContentType } from './rails'
import type { DownloadTask } from './registry'

vi.mock('./storedItems', () => ({ loadStoredItem: async (_id: string) => ({ _id }) }))
registerAdapters()

const task = (id: string, status: DownloadTask['status'], type: string, parentId?: string): DownloadTask => ({
  ...{ id, status, type, parentId },
  ...{ owner: 'demo', profiles: ['a1'], addedAt: 1, files: [] },
})

const tasks = [
  task('waiting', 'queued', 'Movies'),
  task('failed', 'error', 'Movies'),
  task('ready', 'done', 'Movies'),
  task('e1', 'queued', 'Series', 'begun'),
  task('e2', 'done', 'Series', 'begun'),
  task('e3', 'error', 'Series', 'unplayable'),
]

test.each([
  ['Movies', true, ['waiting', 'failed', 'ready']],
  ['Movies', false, ['waiting', 'failed', 'ready']],
  ['Series', true, ['begun', 'unplayable']],
  ['Series', false, ['begun']],
])('with downloads of %s and the connection %s, the rail lists %j', async (type, connected, ids) => {
  expect((await formatDownloadsByContentType(tasks, type, connected)).map(({ _id }) => _id)).toEqual(ids)
})
