// What this device has downloaded, for which account and which of its profiles. Two accounts share nothing, nor do two
// services.
import { belongsToCurrentService, serviceLabel } from '../../app/operator/serviceLabel'
import { createStore } from '../../app/stores/createStore'
import { profileStore } from '../../app/stores/profileStore'
import { offlineFiles } from '../../host/offline/offlineFiles'
import { documents } from '../../host/stored/documents'
import { openTabChannel } from '../../host/stored/tabChannel'
import { withTabLock } from '../../host/stored/tabLock'
import type { StreamTracks } from '../../player/service/engine/sideLoadedTracks'
import { getOwner } from '../../profiles/service/owner'

export type DownloadTask = {
  /** What an item is filed under: see `downloadKeyForItem`. */
  id: string
  /** The album, series or podcast that it is a part of. */
  parentId?: string
  /** The content type of the whole. */
  type: string
  owner: string
  /** The profiles that want it, first the one in which it began. Without any it is about to be deleted. */
  profiles: readonly string[]
  service?: string
  /** It plays when it is "done", and only then. */
  status: 'queued' | 'done' | 'error'
  /** Why it failed: the device was full. */
  lacksSpace?: boolean
  addedAt: number
  /**
   * The copy of the stream: an address of the streaming library, or the name of a kept file. `expires`: in milliseconds. One
   * that can't be played any more has the status "error".
   */
  copy?: { address: string; type: string; external?: StreamTracks; expires?: number }
  /** The names of all kept files that belong to it. */
  files: readonly string[]
}

/** "loading" runs in this tab. "false": there is no download. */
export type DownloadStatus = DownloadTask['status'] | 'loading' | 'idle' | 'false'

const REGISTRY = 'downloads/profile_download_registry.json'

type Registry = { revision: number; tasks: readonly DownloadTask[]; byKey: ReadonlyMap<string, DownloadTask> }

export const registryStore = createStore<Registry>(() => ({ revision: 0, tasks: [], byKey: new Map() }))

/** How far the running download is, from 0 to 1. Only rings and labels read it. */
export const downloadProgressStore = createStore<{ key: string; fraction: number }>(() => ({ key: '', fraction: 0 }))

type TaskIdentity = Pick<DownloadTask, 'service' | 'owner' | 'id'>

export const taskKey = ({ service = '', owner, id }: TaskIdentity): string => `${service}/${owner}/${id}`

/** Older clients noted no service. */
export const lookUpTask = (tasks: ReadonlyMap<string, DownloadTask>, place: TaskIdentity): DownloadTask | undefined =>
  tasks.get(taskKey(place)) ?? tasks.get(taskKey({ ...place, service: undefined }))

function show(tasks: readonly DownloadTask[]): void {
  registryStore.setState(({ revision }) => ({
    revision: revision + 1,
    tasks,
    byKey: new Map(tasks.map(task => [taskKey(task), task])),
  }))
}

/** Fails when it can't be read: nothing may be taken for deleted then. */
const readTasks = async (): Promise<DownloadTask[]> => JSON.parse((await documents.read(REGISTRY)) ?? '[]')

/** Other tabs may have changed it, so every change starts from what is stored. */
export const changeTasks = (change: (tasks: DownloadTask[]) => DownloadTask[] | Promise<DownloadTask[]>) =>
  withTabLock('downloadRegistry', async () => {
    const tasks = await change(await readTasks())
    await documents.write(REGISTRY, JSON.stringify(tasks))
    show(tasks)
    tellOtherTabs()
  })

/** Reads which profile has downloaded what. */
export async function initializeRegistryCache(): Promise<void> {
  try {
    show(await readTasks())
    await offlineFiles.load()
  } catch {}
}

const tellOtherTabs = openTabChannel('downloadRegistry', () => {
  offlineFiles.invalidate()
  void initializeRegistryCache()
})

/** Redraws the caller whenever a download comes, ends or goes. */
export const useRegistryRevision = (): number => registryStore(({ revision }) => revision)

/** A licence goes by the device's own clock. */
export const applyLicenceExpiry = (task: DownloadTask): DownloadTask =>
  task.status === 'done' && Date.now() >= (task.copy?.expires ?? Infinity) ? { ...task, status: 'error' } : task

const isClaimedBy = ({ profiles }: DownloadTask, profileId: string) =>
  profileId ? profiles.includes(profileId) : profiles.length > 0

/** Of the account and the profile that are signed in. */
export function findTask(id: string): DownloadTask | undefined {
  const task = lookUpTask(registryStore.getState().byKey, { service: serviceLabel(), owner: getOwner(), id })
  return task && isClaimedBy(task, profileStore.getState().selectedProfileId) ? applyLicenceExpiry(task) : undefined
}

export function profileDownloads(profileId = profileStore.getState().selectedProfileId): DownloadTask[] {
  const owner = getOwner()
  return registryStore
    .getState()
    .tasks.filter(task => task.owner === owner && belongsToCurrentService(task) && isClaimedBy(task, profileId))
    .map(applyLicenceExpiry)
}
