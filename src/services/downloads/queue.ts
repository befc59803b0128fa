// Executes the downloads one at a time.
import { backoffDelay } from '../../base/app/clocks/jitter'
import { belongsToCurrentService } from '../../base/app/operator/serviceSlug'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { toastStore } from '../../base/app/stores/toastStore'
import { onReachability } from '../../base/host/reachability'
import { isOutOfSpace } from '../../base/host/stored/space'
import { withTabLock } from '../../base/host/stored/tabLock'
import { backgroundReachabilityProbe } from '../content/connection/network'
import { getOwner } from '../profiles/owner'
import { isCellularForbidden } from './cellular'
import {
  deleteDownloadedMedia,
  deleteUnwantedDownloads,
  hasUnwantedDownloads,
  makeSpaceFor,
  removeOrphanedFiles,
} from './cleanup'
import { changeTasks, type DownloadTask, downloadProgressStore, registryStore, taskKey } from './registry'
import { yieldToPlayback } from './yieldToPlayback'

/** Enough attempts for an outage of several minutes. */
const MAX_ATTEMPTS = 20
const retryDelay = (attempt: number) => backoffDelay(attempt, { first: 2500, longest: 80_000 })
/** Smaller changes don't update the progress ring. */
const PROGRESS_STEP = 0.01

let isWorking = false
/** Whether `processQueue` was called since the last run began. */
let isRequested = false
/** The removal of what earlier sessions have left behind. */
let orphanRemoval: Promise<void> | undefined

/** Call this when there may be something to download or delete. */
export function processQueue(): void {
  isRequested = true
  if (isWorking) return
  isWorking = true
  void processUntilDone()
    .catch(() => {})
    .finally(() => {
      isWorking = false
      if (isRequested) processQueue()
    })
}

/** Waits without the lock, as a waiting tab mustn't stop another one. */
async function processUntilDone(): Promise<void> {
  for (;;) {
    await withTabLock('downloads', processRunnable)
    if (isRequested || firstTask(mayStart)) continue
    if (!firstTask(isDue)) return
    await waitUntil(() => hasUnwantedDownloads() || !firstTask(isDue) || firstTask(mayStart) !== undefined)
  }
}

async function processRunnable(): Promise<void> {
  isRequested = false
  orphanRemoval ??= removeOrphanedFiles().catch(() => {})
  await orphanRemoval
  for (;;) {
    await deleteUnwantedDownloads()
    const task = firstTask(mayStart)
    if (!task) return
    await download(task)
  }
}

const firstTask = (isMeant: (task: DownloadTask) => boolean) => registryStore.getState().tasks.find(isMeant)

const isDue = (task: DownloadTask): boolean =>
  task.owner === getOwner() && belongsToCurrentService(task) && task.status === 'queued' && task.profiles.length > 0

/** A lost connection doesn't abort a running download. */
function mayContinue(task: DownloadTask): boolean {
  const now = registryStore.getState().byKey.get(taskKey(task))
  return now !== undefined && isDue(now) && !isCellularForbidden(now.profiles)
}

const mayStart = (task: DownloadTask) => mayContinue(task) && deviceStore.getState().isConnectedToNetwork

/** Calls `listener` after changes that may affect the queue. */
function onRelevantChange(listener: () => void): () => void {
  const stops = [deviceStore, profileStore, registryStore].map(store => store.subscribe(listener))
  stops.push(onReachability(listener))
  return () => {
    for (const stop of stops) stop()
  }
}

const waitUntil = (isTrue: () => boolean) =>
  new Promise<void>(resolve => {
    const stop = onRelevantChange(() => {
      if (!isTrue()) return
      stop()
      resolve()
    })
  })

async function download(task: DownloadTask): Promise<void> {
  const key = taskKey(task)
  const abortController = new AbortController()
  const stop = onRelevantChange(() => mayContinue(task) || abortController.abort())
  let shownFraction = 0
  downloadProgressStore.setState({ key, fraction: 0 })
  const onProgress = (fraction: number) => {
    // The progress may also fall, as it starts again at 0 after a retry.
    if (Math.abs(fraction - shownFraction) < PROGRESS_STEP) return
    shownFraction = fraction
    downloadProgressStore.setState({ fraction })
  }
  try {
    // Deletes the previous copy of a title that is downloaded again.
    await deleteDownloadedMedia(task).catch(() => {})
    await yieldToPlayback(abortController.signal)
    const stored = await fetchWithRetries(task, onProgress, abortController.signal)
    await update(key, { status: 'done', ...stored })
  } catch (error) {
    if (abortController.signal.aborted) return
    if (isOutOfSpace(error)) (await makeSpaceFor(task)) || (await failForLackOfSpace())
    // Without internet, the connection was probably lost, and the download is retried.
    else if (await backgroundReachabilityProbe()) {
      await update(key, { status: 'error', lacksSpace: false, copy: undefined })
      toastStore.getState().showToast('error', 'error')
    } else await waitFor(retryDelay(1), abortController.signal)
  } finally {
    stop()
    downloadProgressStore.setState({ key: '', fraction: 0 })
  }
}

/** Marks all queued downloads of the account as failed, not only the one that didn't fit. */
async function failForLackOfSpace(): Promise<void> {
  toastStore.getState().showToast('download_no_space', 'error')
  await removeOrphanedFiles().catch(() => {})
  await changeTasks(tasks => tasks.map(task => (isDue(task) ? { ...task, status: 'error', lacksSpace: true } : task)))
}

async function fetchWithRetries(task: DownloadTask, onProgress: (fraction: number) => void, signal: AbortSignal) {
  for (let attempt = 1; ; attempt += 1) {
    try {
      const { fetchDownload } = await import('./fetchDownload')
      return await fetchDownload(task, onProgress, signal)
    } catch (error) {
      if (signal.aborted || isOutOfSpace(error) || !isInterruption(error) || attempt === MAX_ATTEMPTS) throw error
      await waitFor(retryDelay(attempt), signal)
    }
  }
}

/** Whether another attempt may help. */
const isInterruption = (error: unknown) => error instanceof TypeError || (error as Error).name === 'AbortError'

const waitFor = (ms: number, signal: AbortSignal) =>
  new Promise(resolve => {
    setTimeout(resolve, ms)
    // Unlike `addEventListener`, this replaces the listener of the previous wait.
    signal.onabort = resolve
  })

const update = (key: string, fields: Partial<DownloadTask>) =>
  changeTasks(tasks => tasks.map(task => (taskKey(task) === key ? { ...task, ...fields } : task)))
