import { expect, test, vi } from 'vitest'
import { contentStore } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { initializeRegistryCache } from '../../../services/downloads/registry'
import { downloadErrorKey } from '../../../services/downloads/status'
import { setOwner } from '../../../services/profiles/owner'
import { createSession } from './session'
import { onStreamError, startPlayer } from './start'

vi.mock('../../../base/host/stored/documents', async () => {
  const { inMemoryDocuments } = await import('../../../base/host/stored/documents.fixture')
  const copy = (id: string) => ({
    ...{ id, type: 'Movies', owner: 'anna', profiles: ['one'], status: 'done', addedAt: 1, files: [] },
    copy: { address: `offline:${id}`, type: 'application/x-offline-manifest' },
  })
  const registry = JSON.stringify(['rented', 'lost', 'whole'].map(copy))
  return { documents: inMemoryDocuments(new Map([['downloads/profile_download_registry.json', registry]])) }
})
vi.mock('../../../base/host/offline/offlineFiles', () => ({ offlineFiles: { load: async () => {} } }))

test.each([
  ['rented', 'EXPIRED', 'expired', '/rented.m3u8'],
  ['lost', 'KEY_NOT_FOUND', 'error', '/lost.m3u8'],
  ['whole', 'VIDEO_ERROR', undefined, 'offline:whole'],
])(
  'the downloaded film "%s", failing with %s, has the download status %s and is played from %s',
  async (_id, error, failure, url) => {
    registerAdapters()
    setOwner('anna')
    profileStore.setState({ selectedProfileId: 'one' })
    deviceStore.setState({ isConnectedToNetwork: true })
    await initializeRegistryCache()
    contentStore.getState().setNavigationState('Movies', { item: { _id, streams: { url: `/${_id}.m3u8` } } })
    const session = createSession('Movies')
    const shown = () => session.store.getState().stream?.url
    await startPlayer(session)
    expect(shown()).toBe(`offline:${_id}`)
    await onStreamError(session, { type: '', error })
    await vi.waitFor(() => expect(shown()).toBe(url))
    expect(downloadErrorKey(_id)).toBe(failure)
  },
)
