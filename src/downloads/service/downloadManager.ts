// Takes orders for downloads and gives them up again. The queue works them off.
import { findContentAdapter } from '../../app/items/contentAdapters'
import { belongsToService, serviceLabel } from '../../app/operator/serviceLabel'
import { profileStore } from '../../app/stores/profileStore'
import { toastStore } from '../../app/stores/toastStore'
import { isOutOfSpace, requestPersistentStorage } from '../../host/stored/space'
import { getOwner } from '../../profiles/service/owner'
import type { MediaAsset, MediaCollection } from './availability'
import { downloadKeyForItem } from './cachedItems'
import { deleteDownloadedMedia, makeRoomFor } from './cleaning'
import { processQueue } from './queue'
import { writeRecord } from './records'
import { applyLicenceExpiry, changeTasks, type DownloadTask, lookUpTask, registryStore, taskKey } from './registry'
import { getDownloadStatus } from './status'

export type DownloadRequest = { mediaAsset: MediaAsset; mediaCollection: MediaCollection }

/** "Music" and "Albums" are one type. */
const canonicalType = (type: string): string => findContentAdapter(type)?.type ?? type

const without = (list: readonly string[], gone: string) => list.filter(one => one !== gone)

/** What another profile has on the device already is there at once. What had failed is tried again. */
async function addBatchToQueue(orders: readonly DownloadRequest[], contentType: string): Promise<void> {
  const owner = getOwner()
  const service = serviceLabel()
  const profileId = profileStore.getState().selectedProfileId
  const type = canonicalType(contentType)
  const addedAt = Date.now()
  requestPersistentStorage()
  const order = async (tasks: DownloadTask[]) => {
    const parents = new Set<string | undefined>()
    const byKey = new Map(tasks.map(task => [taskKey(task), task]))
    for (const { mediaAsset, mediaCollection } of orders) {
      const id = downloadKeyForItem(mediaAsset)
      const place = { service, owner, id }
      const stored = lookUpTask(byKey, place)
      const held = stored && applyLicenceExpiry(stored)
      const key = taskKey(held ?? place)
      // One that was given up is still there until its space is freed.
      const isWaiting = held?.status === 'queued' && held.profiles.length > 0
      if (held && (held.status === 'done' || isWaiting)) {
        byKey.set(key, { ...held, profiles: [...without(held.profiles, profileId), profileId] })
        continue
      }
      const parentId = mediaCollection._id === id ? undefined : mediaCollection._id
      await writeRecord({ owner, id }, mediaAsset)
      if (parentId && !parents.has(parentId)) await writeRecord({ owner, id: parentId }, mediaCollection)
      parents.add(parentId)
      const profiles = [profileId, ...without(held?.profiles ?? [], profileId)]
      const { files = [], copy } = held ?? {}
      byKey.delete(key)
      const task: DownloadTask = { ...place, parentId, type, profiles, status: 'queued', addedAt, files, copy }
      byKey.set(key, task)
    }
    return [...byKey.values()]
  }
  try {
    await changeTasks(order).catch(async error => {
      if (!isOutOfSpace(error) || !(await makeRoomFor({ owner }))) throw error
      await changeTasks(order)
    })
  } catch (error) {
    const isFull = isOutOfSpace(error)
    toastStore.getState().showToast(isFull ? 'download_no_space' : 'error', 'error')
    // A browser may refuse to store anything.
    if (!isFull) throw error
  }
  processQueue()
}

/** The last profile to give one up deletes it. */
async function removeDownload(...ids: string[]): Promise<void> {
  const owner = getOwner()
  const service = serviceLabel()
  const isMeant = (task: DownloadTask) =>
    ids.includes(task.id) && task.owner === owner && belongsToService(service, task)
  const profileId = profileStore.getState().selectedProfileId
  const giveUp = (tasks: readonly DownloadTask[]) =>
    tasks.map(task => (isMeant(task) ? { ...task, profiles: without(task.profiles, profileId) } : task))
  await changeTasks(giveUp).catch(async error => {
    // A device may be too full even to note it: then the copies go first that nobody else wants.
    const unwanted = giveUp(registryStore.getState().tasks).filter(task => isMeant(task) && task.profiles.length === 0)
    if (!isOutOfSpace(error) || unwanted.length === 0) throw error
    for (const task of unwanted) await deleteDownloadedMedia(task)
    await changeTasks(giveUp)
  })
  processQueue()
}

/** Whatever its profiles have on this device. */
export async function removeDownloadsOf(owner: string, service: string): Promise<void> {
  await changeTasks(tasks =>
    tasks.map(task => (task.owner === owner && belongsToService(service, task) ? { ...task, profiles: [] } : task)),
  )
  processQueue()
}

export const downloadManager = { getDownloadStatus, addBatchToQueue, removeDownload }
export type DownloadManager = typeof downloadManager
