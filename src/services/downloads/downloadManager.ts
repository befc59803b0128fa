// Requests and removes downloads.
import { serviceTimeMs } from '../../base/app/clocks/serviceClock'
import { findContentAdapter } from '../../base/app/items/contentAdapters'
import { belongsToService, serviceSlug } from '../../base/app/operator/serviceSlug'
import { profileStore } from '../../base/app/stores/profileStore'
import { toastStore } from '../../base/app/stores/toastStore'
import { isOutOfSpace, requestPersistentStorage } from '../../base/host/stored/space'
import { getOwner } from '../profiles/owner'
import type { MediaAsset, MediaCollection } from './availability'
import { downloadKeyForItem } from './cachedItems'
import { deleteDownloadedMedia, makeSpaceFor } from './cleanup'
import { writeMetadata } from './metadata'
import { processQueue } from './queue'
import { applyLicenceExpiry, changeTasks, type DownloadTask, lookUpTask, registryStore, taskKey } from './registry'
import { getDownloadStatus } from './status'

export type DownloadRequest = { mediaAsset: MediaAsset; mediaCollection: MediaCollection }

/** "Music" and "Albums" are the same type. */
const canonicalType = (type: string): string => findContentAdapter(type)?.type ?? type

const without = (list: readonly string[], removed: string) => list.filter(one => one !== removed)

/** Requests downloads for the current profile. */
async function addBatchToQueue(requests: readonly DownloadRequest[], contentType: string): Promise<void> {
  const owner = getOwner()
  const service = serviceSlug()
  const profileId = profileStore.getState().selectedProfileId
  const type = canonicalType(contentType)
  const addedAt = serviceTimeMs()
  requestPersistentStorage()
  const addRequests = async (tasks: DownloadTask[]) => {
    const parents = new Set<string | undefined>()
    const byKey = new Map(tasks.map(task => [taskKey(task), task]))
    for (const { mediaAsset, mediaCollection } of requests) {
      const id = downloadKeyForItem(mediaAsset)
      const identity = { service, owner, id }
      const stored = lookUpTask(byKey, identity)
      const existing = stored && applyLicenceExpiry(stored)
      const key = taskKey(existing ?? identity)
      // A queued download without profiles doesn't count: it was removed, but may still be in the registry.
      const isQueued = existing?.status === 'queued' && existing.profiles.length > 0
      if (existing && (existing.status === 'done' || isQueued)) {
        byKey.set(key, { ...existing, profiles: [...without(existing.profiles, profileId), profileId] })
        continue
      }
      const parentId = mediaCollection._id === id ? undefined : mediaCollection._id
      await writeMetadata({ owner, id }, mediaAsset)
      if (parentId && !parents.has(parentId)) await writeMetadata({ owner, id: parentId }, mediaCollection)
      parents.add(parentId)
      const profiles = [profileId, ...without(existing?.profiles ?? [], profileId)]
      const { files = [], copy } = existing ?? {}
      byKey.delete(key)
      const task: DownloadTask = { ...identity, parentId, type, profiles, status: 'queued', addedAt, files, copy }
      byKey.set(key, task)
    }
    return [...byKey.values()]
  }
  try {
    await changeTasks(addRequests).catch(async error => {
      if (!isOutOfSpace(error) || !(await makeSpaceFor({ owner }))) throw error
      await changeTasks(addRequests)
    })
  } catch (error) {
    const isFull = isOutOfSpace(error)
    toastStore.getState().showToast(isFull ? 'download_no_space' : 'error', 'error')
    if (!isFull) throw error
  }
  processQueue()
}

/** Removes downloads of the current profile. */
async function removeDownload(...ids: string[]): Promise<void> {
  const owner = getOwner()
  const service = serviceSlug()
  const isAffected = (task: DownloadTask) =>
    ids.includes(task.id) && task.owner === owner && belongsToService(service, task)
  const profileId = profileStore.getState().selectedProfileId
  const withoutProfile = (tasks: readonly DownloadTask[]) =>
    tasks.map(task => (isAffected(task) ? { ...task, profiles: without(task.profiles, profileId) } : task))
  await changeTasks(withoutProfile).catch(async error => {
    // If the device is too full even for a change of the registry, the unwanted copies are deleted first.
    const unwanted = withoutProfile(registryStore.getState().tasks).filter(
      task => isAffected(task) && task.profiles.length === 0,
    )
    if (!isOutOfSpace(error) || unwanted.length === 0) throw error
    for (const task of unwanted) await deleteDownloadedMedia(task)
    await changeTasks(withoutProfile)
  })
  processQueue()
}

/** Removes the downloads of an account in one service, for all profiles. */
export async function removeAccountDownloads(owner: string, service: string): Promise<void> {
  await changeTasks(tasks =>
    tasks.map(task => (task.owner === owner && belongsToService(service, task) ? { ...task, profiles: [] } : task)),
  )
  processQueue()
}

export const downloadManager = { getDownloadStatus, addBatchToQueue, removeDownload }
