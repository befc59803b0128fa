import { expect, test, vi } from 'vitest'
import { downloadManager } from '../../services/downloads/downloadManager'
import { registryStore } from '../../services/downloads/registry'
import { downloadDialogStore } from './downloadDialogStore'
import { offerRemoval } from './offerRemoval'

vi.mock('../../services/downloads/storedItems', () => ({ loadStoredItem: async () => ({ name: 'Fifty Seconds' }) }))

test('all downloads of a title without a page can be removed', async () => {
  const removeDownload = vi.spyOn(downloadManager, 'removeDownload').mockResolvedValue()
  const task = { type: 'Series', owner: '', profiles: ['one'], status: 'done', addedAt: 1, files: [] } as const
  const parts = ['e1', 'e2'].map(id => ({ ...task, id, parentId: 's1' }))
  registryStore.setState({ tasks: [...parts, { ...task, id: 'film' }] })
  await offerRemoval('s2')
  expect(downloadDialogStore.getState().batch).toBeUndefined()
  await offerRemoval('s1')
  const { header, onRemove } = downloadDialogStore.getState().batch!
  onRemove()
  expect(removeDownload).toHaveBeenCalledExactlyOnceWith('e1', 'e2')
  expect(header.title).toBe('Fifty Seconds')
})
