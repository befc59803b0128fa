// The list of downloads on this device.
import { deviceTimeMs } from '../../base/app/clocks/deviceClock'
import { belongsToCurrentService, serviceSlug } from '../../base/app/operator/serviceSlug'
import { createStore } from '../../base/app/stores/createStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { offlineFiles } from '../../base/host/offline/offlineFiles'
import { documents } from '../../base/host/stored/documents'
import { openTabChannel } from '../../base/host/stored/tabChannel'
import { withTabLock } from '../../base/host/stored/tabLock'
import type { StreamTracks } from '../player/engine/sideLoadedTracks'
import { getOwner } from '../profiles/owner'

export type DownloadTask = {
  /** The id that `downloadKeyForItem` returns. */
  id: string
  /** The collection that the download belongs to, such as a series. */
  parentId?: string
  /** Content type of the collection or, without one, of the title itself. */
  type: string
  owner: string
  /** The profiles that want the download, which is deleted if there are none. */
  profiles: readonly string[]
  service?: string
  /** A download can't be played before its status is "done". */
  status: 'queued' | 'done' | 'error'
  /** Whether the download failed because the device was full. */
  lacksSpace?: boolean
  addedAt: number
  /** `address`: a URI of the streaming library, or a stored file's name. `expires`: a Unix time in milliseconds. */
  copy?: { address: string; type: string; external?: StreamTracks; expires?: number }
  /** The names of the stored files that belong to the download. */
  files: readonly string[]
}

/** "loading": this tab is downloading the item. "false": the profile has no download of it. */
export type DownloadStatus = DownloadTask['status'] | 'loading' | 'idle' | 'false'

const REGISTRY = 'downloads/profile_download_registry.json'

type Registry = { revision: number; tasks: readonly DownloadTask[]; byKey: ReadonlyMap<string, DownloadTask> }

export const registryStore = createStore<Registry>(() => ({ revision: 0, tasks: [], byKey: new Map() }))

/** The progress of the running download, from 0 to 1. */
export const downloadProgressStore = createStore<{ key: string; fraction: number }>(() => ({ key: '', fraction: 0 }))

type TaskIdentity = Pick<DownloadTask, 'service' | 'owner' | 'id'>

export const taskKey = ({ service = '', owner, id }: TaskIdentity): string => `${service}/${owner}/${id}`

/** Finds a task, including those that older versions of the application have stored without a service. */
export const lookUpTask = (
  tasks: ReadonlyMap<string, DownloadTask>,
  identity: TaskIdentity,
): DownloadTask | undefined => tasks.get(taskKey(identity)) ?? tasks.get(taskKey({ ...identity, service: undefined }))

function updateStore(tasks: readonly DownloadTask[]): void {
  registryStore.setState(({ revision }) => ({
    revision: revision + 1,
    tasks,
    byKey: new Map(tasks.map(task => [taskKey(task), task])),
  }))
}

/** Throws if the registry can't be read: a change of an empty list instead would lose the downloads. */
const readTasks = async (): Promise<DownloadTask[]> => JSON.parse((await documents.read(REGISTRY)) ?? '[]')

/** Changes the stored tasks, which another tab may have changed meanwhile. */
export const changeTasks = (change: (tasks: DownloadTask[]) => DownloadTask[] | Promise<DownloadTask[]>) =>
  withTabLock('downloadRegistry', async () => {
    const tasks = await change(await readTasks())
    await documents.write(REGISTRY, JSON.stringify(tasks))
    updateStore(tasks)
    notifyOtherTabs()
  })

export async function initializeRegistryCache(): Promise<void> {
  try {
    updateStore(await readTasks())
    await offlineFiles.load()
  } catch {}
}

const notifyOtherTabs = openTabChannel('downloadRegistry', () => {
  offlineFiles.invalidate()
  void initializeRegistryCache()
})

/** Re-renders the caller when the list of downloads changes. */
export const useRegistryRevision = (): number => registryStore(({ revision }) => revision)

/** Licences expire by the device's own clock, not by the service's. */
export const applyLicenceExpiry = (task: DownloadTask): DownloadTask =>
  task.status === 'done' && deviceTimeMs() >= (task.copy?.expires ?? Infinity) ? { ...task, status: 'error' } : task

const isClaimedBy = ({ profiles }: DownloadTask, profileId: string) =>
  profileId ? profiles.includes(profileId) : profiles.length > 0

/** Finds a download of the current account and profile. */
export function findProfileDownload(id: string): DownloadTask | undefined {
  const task = lookUpTask(registryStore.getState().byKey, { service: serviceSlug(), owner: getOwner(), id })
  return task && isClaimedBy(task, profileStore.getState().selectedProfileId) ? applyLicenceExpiry(task) : undefined
}

export function profileDownloads(profileId = profileStore.getState().selectedProfileId): DownloadTask[] {
  const owner = getOwner()
  return registryStore
    .getState()
    .tasks.filter(task => task.owner === owner && belongsToCurrentService(task) && isClaimedBy(task, profileId))
    .map(applyLicenceExpiry)
}
