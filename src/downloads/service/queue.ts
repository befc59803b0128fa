// Downloads one thing at a time, in the order of the requests. It waits while there is no connection, and what was
// broken off starts anew by itself. Of several tabs, one works.
import { backoffDelay } from '../../app/clocks/jitter'
import { belongsToCurrentService } from '../../app/operator/serviceLabel'
import { deviceStore } from '../../app/stores/deviceStore'
import { profileStore } from '../../app/stores/profileStore'
import { toastStore } from '../../app/stores/toastStore'
import { backgroundReachabilityProbe } from '../../content/connection/network'
import { onReachability } from '../../host/reachability'
import { isOutOfSpace } from '../../host/stored/space'
import { withTabLock } from '../../host/stored/tabLock'
import { getOwner } from '../../profiles/service/owner'
import { isCellularForbidden } from './cellular'
import { deleteDownloadedMedia, deleteUnwanted, hasUnwanted, makeRoomFor, removeOrphans } from './cleaning'
import { changeTasks, type DownloadTask, downloadProgressStore, registryStore, taskKey } from './registry'
import { yieldToPlayback } from './yieldToPlayback'

/** An outage refuses nothing: it is waited for, ever more patiently, for a quarter of an hour. */
const ATTEMPTS = 20
const waitBefore = (attempt: number) => backoffDelay(attempt, { first: 2500, longest: 80_000 })
/** A ring doesn't show finer steps. */
const STEP = 0.01

let isWorking = false
/** Whether somebody has asked since the work began. */
let isAsked = false
/** What an earlier run has left is cleared away once. */
let tidying: Promise<void> | undefined

/** To be called whenever there may be something to download or to delete. */
export function processQueue(): void {
  isAsked = true
  if (isWorking) return
  isWorking = true
  void workOff()
    .catch(() => {})
    .finally(() => {
      isWorking = false
      if (isAsked) processQueue()
    })
}

/** A tab that only waits keeps no other from working: what may run there may be of another account. */
async function workOff(): Promise<void> {
  for (;;) {
    await withTabLock('downloads', work)
    if (isAsked || firstTask(mayRun)) continue
    if (!firstTask(isDue)) return
    await until(() => hasUnwanted() || !firstTask(isDue) || firstTask(mayRun) !== undefined)
  }
}

async function work(): Promise<void> {
  isAsked = false
  tidying ??= removeOrphans().catch(() => {})
  await tidying
  for (;;) {
    await deleteUnwanted()
    const task = firstTask(mayRun)
    if (!task) return
    await run(task)
  }
}

const firstTask = (isMeant: (task: DownloadTask) => boolean) => registryStore.getState().tasks.find(isMeant)

const isDue = (task: DownloadTask): boolean =>
  task.owner === getOwner() && belongsToCurrentService(task) && task.status === 'queued' && task.profiles.length > 0

/** A gap in the connection doesn't end what runs: its requests are tried again. */
function mayGoOn(task: DownloadTask): boolean {
  const now = registryStore.getState().byKey.get(taskKey(task))
  return now !== undefined && isDue(now) && !isCellularForbidden(now.profiles)
}

const mayRun = (task: DownloadTask) => mayGoOn(task) && deviceStore.getState().isConnectedToNetwork

/** Calls after every change that may matter here. */
function watch(look: () => void): () => void {
  const stops = [deviceStore, profileStore, registryStore].map(store => store.subscribe(look))
  stops.push(onReachability(look))
  return () => {
    for (const stop of stops) stop()
  }
}

const until = (isTrue: () => boolean) =>
  new Promise<void>(resolve => {
    const stop = watch(() => {
      if (!isTrue()) return
      stop()
      resolve()
    })
  })

async function run(task: DownloadTask): Promise<void> {
  const key = taskKey(task)
  const breakOff = new AbortController()
  const stop = watch(() => mayGoOn(task) || breakOff.abort())
  let shown = 0
  downloadProgressStore.setState({ key, fraction: 0 })
  const onProgress = (fraction: number) => {
    // A new try begins anew.
    if (Math.abs(fraction - shown) < STEP) return
    shown = fraction
    downloadProgressStore.setState({ fraction })
  }
  try {
    // One that is fetched anew has a copy that doesn't play any more.
    await deleteDownloadedMedia(task).catch(() => {})
    await yieldToPlayback(breakOff.signal)
    const stored = await fetchPatiently(task, onProgress, breakOff.signal)
    await update(key, { status: 'done', ...stored })
  } catch (error) {
    if (breakOff.signal.aborted) return
    if (isOutOfSpace(error)) (await makeRoomFor(task)) || (await stopForWantOfSpace())
    // The network may have gone before anybody noticed.
    else if (await backgroundReachabilityProbe()) {
      await update(key, { status: 'error', lacksSpace: false, copy: undefined })
      toastStore.getState().showToast('error', 'error')
    } else await pause(waitBefore(1), breakOff.signal)
  } finally {
    stop()
    downloadProgressStore.setState({ key: '', fraction: 0 })
  }
}

/** What was begun is freed, and what waits fails too: each would only fill the device anew. */
async function stopForWantOfSpace(): Promise<void> {
  toastStore.getState().showToast('download_no_space', 'error')
  await removeOrphans().catch(() => {})
  await changeTasks(tasks => tasks.map(task => (isDue(task) ? { ...task, status: 'error', lacksSpace: true } : task)))
}

async function fetchPatiently(task: DownloadTask, onProgress: (fraction: number) => void, signal: AbortSignal) {
  for (let attempt = 1; ; attempt += 1) {
    try {
      const { fetchDownload } = await import('./fetchDownload')
      return await fetchDownload(task, onProgress, signal)
    } catch (error) {
      if (signal.aborted || isOutOfSpace(error) || !isBreak(error) || attempt === ATTEMPTS) throw error
      await pause(waitBefore(attempt), signal)
    }
  }
}

/** It broke, or was silent for too long. */
const isBreak = (error: unknown) => error instanceof TypeError || (error as Error).name === 'AbortError'

const pause = (ms: number, signal: AbortSignal) =>
  new Promise(resolve => {
    setTimeout(resolve, ms)
    signal.addEventListener('abort', resolve)
  })

const update = (key: string, fields: Partial<DownloadTask>) =>
  changeTasks(tasks => tasks.map(task => (taskKey(task) === key ? { ...task, ...fields } : task)))
