import { act } from 'react'
import { afterEach, beforeEach, expect, test, vi } from 'vitest'
import { mount } from '../../base/app/mount.fixture'
import { appStore } from '../../base/app/stores/appStore'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { registerAdapters } from '../../services/content/adapters/registerAdapters'
import type { MediaCollection } from '../../services/downloads/availability'
import { downloadManager } from '../../services/downloads/downloadManager'
import { setOwner } from '../../services/profiles/owner'
import { downloadDialogStore } from './downloadDialogStore'
import { useCollectionDownload } from './useBatchDownload'
import { useBatchDownloadButtonState } from './useBatchDownloadButtonState'
import { useSingleDownloadButton } from './useSingleDownloadButton'

vi.mock('../../base/host/stored/documents', async () => {
  const { inMemoryDocuments } = await import('../../base/host/stored/documents.fixture')
  return { documents: inMemoryDocuments() }
})
vi.mock('../../base/host/offline/storedStreams', () => ({
  storedStreams: { list: async () => [], remove: async () => {}, removeOrphanedSegments: async () => {} },
}))
vi.mock('../../base/host/offline/offlineFiles', () => ({
  offlineFiles: { load: async () => {}, names: () => [], has: () => false, remove: async () => {} },
}))
// Downloads finish immediately, except the one with the id "slow".
vi.mock('../../services/downloads/fetchDownload', () => ({
  async fetchDownload({ id }: { id: string }, _onProgress: unknown, signal: AbortSignal) {
    if (id === 'slow') await new Promise((_, reject) => signal.addEventListener('abort', reject))
    return { copy: { address: `media:${id}`, type: 'video/mp4' }, files: [] }
  },
}))

const streams = { url: 'https://cdn.test/a.m3u8', allow_downloads: true }
const titled = (_id: string, more: object) => ({ _id, name: _id, ...more }) as unknown as MediaCollection
const { getDownloadStatus } = downloadManager

beforeEach(() => {
  vi.stubGlobal('navigator', { onLine: true })
  registerAdapters()
  appStore.getState().setApplication({ settings: { allow_downloads: true } })
  setOwner('anna')
  profileStore.setState({ selectedProfileId: 'one' })
  deviceStore.setState({ isConnectedToNetwork: true })
})
afterEach(() => act(() => downloadManager.removeDownload('slow')))

type Button = { handlePress: () => void }
type ProbeProps = { useButton: () => Button; probe: { button?: Button } }

function ButtonProbe({ useButton, probe }: ProbeProps) {
  probe.button = useButton()
  return null
}

/** Returns a function that presses the button in its current state, and then waits. */
function renderButton(useButton: () => Button) {
  const probe: ProbeProps['probe'] = {}
  mount(<ButtonProbe useButton={useButton} probe={probe} />)
  return (waitMs: number) =>
    act(async () => {
      probe.button?.handlePress()
      await new Promise(resolve => setTimeout(resolve, waitMs))
    })
}

test('a tap on the progress ring of a film only asks whether to remove the download', async () => {
  const film = titled('slow', { _contentType: 'Movies', streams })
  const press = renderButton(() => useSingleDownloadButton({ mediaAsset: film, mediaCollection: film }))
  await press(250)
  await press(250)
  expect(getDownloadStatus('slow')).toBe('loading')
  await act(async () => downloadDialogStore.getState().removal?.onConfirm())
  await vi.waitFor(() => expect(getDownloadStatus('slow')).toBe('false'))
})

test('a tap on the ring of a season asks too, and then removes all of it for the profile that has confirmed', async () => {
  const episodes = ['a', 'b', 'slow'].map(_id => ({ _id, name: _id, streams }))
  const series = titled('series', { _contentType: 'Series', seasons: [{ number: 1, episodes }] })
  const press = renderButton(() =>
    useBatchDownloadButtonState({ ...useCollectionDownload(series, 'Series', 0), optionsHeader: { title: '' } }),
  )
  const statuses = () => episodes.map(({ _id }) => getDownloadStatus(_id))
  const selectProfile = (selectedProfileId: string) => act(() => profileStore.setState({ selectedProfileId }))
  await press(500)
  await selectProfile('two')
  await press(500)
  await selectProfile('one')
  await press(500)
  expect(statuses()).toEqual(['done', 'done', 'loading'])
  const { onRemove, onDownloadMissing } = downloadDialogStore.getState().batch!
  expect(onDownloadMissing).toBeUndefined()
  await act(async () => {
    onRemove()
    profileStore.setState({ selectedProfileId: 'two' })
    await new Promise(resolve => setTimeout(resolve, 250))
  })
  expect(statuses()).toEqual(['done', 'done', 'loading'])
  await selectProfile('one')
  expect(statuses()).toEqual(['false', 'false', 'false'])
  await selectProfile('two')
})
