// Deletes downloads and orphaned files.
import { belongsToCurrentService } from '../../base/app/operator/serviceSlug'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { fileNameOfChunk } from '../../base/host/offline/fileChunks'
import { offlineFiles } from '../../base/host/offline/offlineFiles'
import { getOwner } from '../profiles/owner'
import { interfaceImages } from './interfaceImages'
import { metadataFileName, removeMetadataExcept } from './metadata'
import { changeTasks, type DownloadTask, registryStore, taskKey } from './registry'

const loadStreams = async () => (await import('../../base/host/offline/storedStreams')).storedStreams
const isStream = (address: string | undefined): address is string => address?.startsWith('offline:') === true

const unwantedTasks = () => registryStore.getState().tasks.filter(({ profiles }) => profiles.length === 0)

export const hasUnwantedDownloads = (): boolean => unwantedTasks().length > 0

/** Deletes the video or audio, but not the images: other downloads may use them too. */
export async function deleteDownloadedMedia({ copy, files }: DownloadTask): Promise<void> {
  if (isStream(copy?.address)) await (await loadStreams()).remove(copy.address)
  else if (copy) await offlineFiles.remove(files.filter(name => fileNameOfChunk(name) === copy.address))
}

/** Updates the registry after the files have been deleted. */
export async function deleteUnwantedDownloads(): Promise<void> {
  const deleted: DownloadTask[] = []
  // If a copy can't be deleted, the next call tries again.
  for (const task of unwantedTasks()) {
    await deleteDownloadedMedia(task).then(
      () => deleted.push(task),
      () => {},
    )
  }
  if (deleted.length === 0) return
  const keys = new Set(deleted.map(taskKey))
  await changeTasks(async tasks => {
    const remaining = tasks.filter(task => task.profiles.length > 0 || !keys.has(taskKey(task)))
    const needed = new Set(remaining.flatMap(({ files }) => files))
    await offlineFiles.remove(deleted.flatMap(({ files }) => files).filter(name => !needed.has(name)))
    await removeUnusedMetadata(remaining)
    // A title that a profile has requested again in the meantime returns to the queue.
    return remaining.map(task => (keys.has(taskKey(task)) ? { ...task, copy: undefined, status: 'queued' } : task))
  })
}

/** Returns whether any download could be deleted. */
export async function makeSpaceFor({ owner }: Pick<DownloadTask, 'owner'>): Promise<boolean> {
  const countTasks = () => registryStore.getState().tasks.length
  const before = countTasks()
  const tasksOfOthers = registryStore.getState().tasks.filter(task => task.owner !== owner)
  if (tasksOfOthers.length === 0) return false
  // The files are deleted first, as the device may be too full even for a change of the registry.
  for (const task of tasksOfOthers) await deleteDownloadedMedia(task).catch(() => {})
  await changeTasks(tasks => tasks.map(task => (task.owner === owner ? task : { ...task, profiles: [] })))
  await deleteUnwantedDownloads()
  return countTasks() < before
}

const removeUnusedMetadata = (tasks: readonly DownloadTask[]) =>
  removeMetadataExcept(
    new Set(
      tasks.flatMap(({ owner, id, parentId }) =>
        [id, parentId].flatMap(one => (one ? metadataFileName({ owner, id: one }) : [])),
      ),
    ),
  )

/** Throws without deleting anything if the registry can't be read. */
export async function removeOrphanedFiles(): Promise<void> {
  await changeTasks(async tasks => {
    const known = withoutDeletedProfiles(tasks)
    if (known.length === 0) return known
    const storage = await loadStreams()
    const streams = await storage.list()
    const complete = new Map(streams.flatMap(stream => (stream.isComplete ? [[stream.uri, stream] as const] : [])))
    const remaining = known.flatMap(task => {
      const { copy, status } = task
      if (!isStream(copy?.address)) return task
      const { expires = copy.expires } = complete.get(copy.address) ?? {}
      // A finished download is dropped if its stream is no longer stored: the browser may have deleted the stream.
      return complete.has(copy.address) || status !== 'done' ? { ...task, copy: { ...copy, expires } } : []
    })
    const needed = new Set(remaining.flatMap(({ copy }) => copy?.address ?? []))
    for (const { uri } of streams) if (!needed.has(uri)) await storage.remove(uri)
    await storage.removeOrphanedSegments()
    await offlineFiles.load()
    const files = new Set([...remaining.flatMap(({ files }) => files), ...interfaceImages().keys()])
    await offlineFiles.remove(offlineFiles.names().filter(name => !files.has(name)))
    return remaining
  })
}

/** Changes nothing while the device is offline, as the list of profiles may be outdated. */
function withoutDeletedProfiles(tasks: DownloadTask[]): DownloadTask[] {
  const profiles = profileStore.getState().allProfiles?.profiles ?? []
  if (!deviceStore.getState().isConnectedToNetwork || profiles.length === 0) return tasks
  const ids = new Set(profiles.filter(({ deleted }) => !deleted).map(({ id }) => id))
  return tasks.map(task =>
    task.owner === getOwner() && belongsToCurrentService(task)
      ? { ...task, profiles: task.profiles.filter(id => ids.has(id)) }
      : task,
  )
}
