// Decides when the descriptor is loaded: as soon as there is a connection, or after a short wait without one.

import { startupBackoffDelay } from '../../../base/app/requests/backoff'
import { HttpError } from '../../../base/app/requests/fetchWithTimeout'
import type { LoadResult } from './appLoader'

/** 'offline': a television that has been without a connection. */
export type DescriptorLoadStatus = 'loading' | 'loaded' | 'offline' | 'error'

const OFFLINE_START_WAIT_MS = 3000

export type DescriptorLoadOutcome = LoadResult & { withoutInternet?: boolean; fault?: string }

type Inputs = {
  /** `withoutInternet`: the service didn't respond, so the result is that of an offline load. */
  load: () => Promise<DescriptorLoadOutcome>
  /** `fault`: the reason to show, if it is known. */
  report: (state: DescriptorLoadStatus, fault?: string) => void
  waitsForConnection: boolean
}

export function startDescriptorLoading({ load, report, waitsForConnection }: Inputs) {
  let connected = false
  let hasDescriptor = false
  let hasWaited = false
  let isOver = false
  let failures = 0
  // Loads run one after the other: a stored copy that is read slowly could otherwise replace the descriptor of the
  // service.
  let lastLoad = Promise.resolve()
  let timer = setTimeout(loadNext, OFFLINE_START_WAIT_MS)

  function loadNext(): Promise<void> {
    clearTimeout(timer)
    lastLoad = lastLoad.then(loadOnce)
    return lastLoad
  }

  async function loadOnce() {
    if (isOver) return
    const wasConnected = connected
    const { success, withoutInternet, fault } = await load().catch(
      (error): DescriptorLoadOutcome => ({
        success: false,
        fault: error instanceof HttpError ? error.message : undefined,
      }),
    )
    if (isOver) return
    const online = wasConnected && !withoutInternet
    hasDescriptor ||= success
    hasWaited ||= !online
    isOver = success && online
    if (hasDescriptor) report('loaded')
    else if (waitsForConnection && hasWaited) report('offline', fault)
    else report('error', fault)
    clearTimeout(timer)
    if (!isOver) timer = setTimeout(() => connected && loadNext(), startupBackoffDelay(failures++))
  }

  return {
    setConnected(isConnected: boolean) {
      connected = isConnected
      if (!isConnected || isOver) return
      failures = 0
      void loadNext()
    },
    /** Loads without waiting for the next automatic retry. */
    retry() {
      failures = 0
      return loadNext()
    },
    stop() {
      clearTimeout(timer)
      isOver = true
    },
  }
}
