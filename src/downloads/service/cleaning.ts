// Frees the space of what nobody wants any longer, and of what was broken off.
import { belongsToCurrentService } from '../../app/operator/serviceLabel'
import { deviceStore } from '../../app/stores/deviceStore'
import { profileStore } from '../../app/stores/profileStore'
import { fileNameOfPiece } from '../../host/offline/filePieces'
import { offlineFiles } from '../../host/offline/offlineFiles'
import { getOwner } from '../../profiles/service/owner'
import { interfacePictures } from './interfacePictures'
import { recordName, removeRecordsExcept } from './records'
import { changeTasks, type DownloadTask, registryStore, taskKey } from './registry'

const loadStreams = async () => (await import('../../host/offline/storedStreams')).storedStreams
const isStream = (address: string | undefined): address is string => address?.startsWith('offline:') === true

const unwanted = () => registryStore.getState().tasks.filter(({ profiles }) => profiles.length === 0)

export const hasUnwanted = (): boolean => unwanted().length > 0

/** The film or sound itself, without its pictures, which others may share. */
export async function deleteDownloadedMedia({ copy, files }: DownloadTask): Promise<void> {
  if (isStream(copy?.address)) await (await loadStreams()).remove(copy.address)
  else if (copy) await offlineFiles.remove(files.filter(name => fileNameOfPiece(name) === copy.address))
}

/** It leaves the registry last, so that nothing is forgotten if the page is closed meanwhile. */
export async function deleteUnwanted(): Promise<void> {
  const gone: DownloadTask[] = []
  // One that can't be removed now is tried again later, and doesn't keep the others.
  for (const task of unwanted()) {
    await deleteDownloadedMedia(task).then(
      () => gone.push(task),
      () => {},
    )
  }
  if (gone.length === 0) return
  const keys = new Set(gone.map(taskKey))
  await changeTasks(async tasks => {
    const kept = tasks.filter(task => task.profiles.length > 0 || !keys.has(taskKey(task)))
    const needed = new Set(kept.flatMap(({ files }) => files))
    await offlineFiles.remove(gone.flatMap(({ files }) => files).filter(name => !needed.has(name)))
    await dropRecords(kept)
    // Somebody has wanted it again meanwhile.
    return kept.map(task => (keys.has(taskKey(task)) ? { ...task, copy: undefined, status: 'queued' } : task))
  })
}

/** What accounts that have left the device had here goes when there is no room without that. Says whether it helps. */
export async function makeRoomFor({ owner }: Pick<DownloadTask, 'owner'>): Promise<boolean> {
  const countTasks = () => registryStore.getState().tasks.length
  const before = countTasks()
  const left = registryStore.getState().tasks.filter(task => task.owner !== owner)
  if (left.length === 0) return false
  // The device may be too full even to note it.
  for (const task of left) await deleteDownloadedMedia(task).catch(() => {})
  await changeTasks(tasks => tasks.map(task => (task.owner === owner ? task : { ...task, profiles: [] })))
  await deleteUnwanted()
  return countTasks() < before
}

const dropRecords = (tasks: readonly DownloadTask[]) =>
  removeRecordsExcept(
    new Set(
      tasks.flatMap(({ owner, id, parentId }) =>
        [id, parentId].flatMap(one => (one ? recordName({ owner, id: one }) : [])),
      ),
    ),
  )

/** At the start of the work. Fails, and deletes nothing, when the registry can't be read. */
export async function removeOrphans(): Promise<void> {
  await changeTasks(async tasks => {
    const known = withoutDeletedProfiles(tasks)
    if (known.length === 0) return known
    const storage = await loadStreams()
    const streams = await storage.list()
    const complete = new Map(streams.flatMap(stream => (stream.isComplete ? [[stream.uri, stream] as const] : [])))
    const kept = known.flatMap(task => {
      const { copy, status } = task
      if (!isStream(copy?.address)) return task
      const { expires = copy.expires } = complete.get(copy.address) ?? {}
      // The browser may have taken a copy away.
      return complete.has(copy.address) || status !== 'done' ? { ...task, copy: { ...copy, expires } } : []
    })
    const needed = new Set(kept.flatMap(({ copy }) => copy?.address ?? []))
    for (const { uri } of streams) if (!needed.has(uri)) await storage.remove(uri)
    await storage.removeOrphanedSegments()
    await offlineFiles.load()
    const files = new Set([...kept.flatMap(({ files }) => files), ...interfacePictures().keys()])
    await offlineFiles.remove(offlineFiles.names().filter(name => !files.has(name)))
    return kept
  })
}

/** Only a connection tells which profiles there are. */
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
