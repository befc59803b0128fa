// When the descriptor is loaded: at once with a connection, otherwise after a short wait (a phone has a copy), and
// then again, ever more seldom, until the service has answered. An application that runs is never taken away.

import { startupBackoff } from '../../app/requests/backoff'
import { HttpError } from '../../app/requests/fetchWithTimeout'
import type { LoadResult } from './appLoader'

/** 'offline': a television that waits for its connection. */
export type DescriptorLoadStatus = 'loading' | 'loaded' | 'offline' | 'error'

const OFFLINE_START_WAIT_MS = 3000

export type DescriptorLoadOutcome = LoadResult & { withoutInternet?: boolean; fault?: string }

type Inputs = {
  /** `withoutInternet`: the connection turned out to be none, and the result is that of an offline load. */
  load: () => Promise<DescriptorLoadOutcome>
  /** `fault`: what was wrong with the service's answer, or who gave none. */
  report: (state: DescriptorLoadStatus, fault?: string) => void
  waitsForConnection: boolean
}

export function startDescriptorLoading({ load, report, waitsForConnection }: Inputs) {
  let connected = false
  let hasDescriptor = false
  let hasWaited = false
  let isOver = false
  let failures = 0
  // One load after the other, so that a copy that is read slowly can't replace the service's answer.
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
    if (!isOver) timer = setTimeout(() => connected && loadNext(), startupBackoff(failures++))
  }

  return {
    connection(now: boolean) {
      connected = now
      if (!now || isOver) return
      failures = 0
      void loadNext()
    },
    /** The viewer doesn't wait for the next try. */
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
