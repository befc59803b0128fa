// When the descriptor is loaded: at once with a connection, otherwise after a short wait (a phone has a copy), and
// then again at each connection until the service has answered. An application that runs is never taken away.
import { AnswerError } from '../../app/requests/fetchWithTimeout'
import type { LoadResult } from './appLoader'

/** 'offline': a television that waits for its connection. */
export type AppInfoLoaded = 'loading' | 'loaded' | 'offline' | 'error'

const OFFLINE_START_WAIT_MS = 3000
const OFFLINE_RETRY_MS = 3000

export type Outcome = LoadResult & { withoutInternet?: boolean; fault?: string }

type Inputs = {
  /** `withoutInternet`: the connection turned out to be none, and the result is that of an offline load. */
  load: () => Promise<Outcome>
  /** `fault`: what was wrong with the service's answer, if there was one. */
  report: (state: AppInfoLoaded, fault?: string) => void
  waitsForConnection: boolean
}

export function startDescriptorLoading({ load, report, waitsForConnection }: Inputs) {
  let phase: 'waiting' | 'online start' | 'offline start' | 'done' = 'waiting'
  let connected = false
  let hasDescriptor = false
  // One load after the other, so that a copy that is read slowly can't replace the service's answer.
  let lastLoad = Promise.resolve()
  let timer = setTimeout(() => {
    phase = 'offline start'
    loadNext()
  }, OFFLINE_START_WAIT_MS)

  function loadNext() {
    lastLoad = lastLoad.then(loadOnce)
  }

  async function loadOnce() {
    if (phase === 'done') return
    const wasConnected = connected
    const { success, withoutInternet, fault } = await load().catch(
      (error): Outcome => ({ success: false, fault: error instanceof AnswerError ? error.message : undefined }),
    )
    const online = wasConnected && !withoutInternet
    if (withoutInternet && phase === 'online start') phase = 'offline start'
    hasDescriptor ||= success
    if (phase === 'online start' || (success && online)) phase = 'done'
    if (hasDescriptor) report('loaded')
    else if (phase === 'done' || !waitsForConnection) report('error', fault)
    else {
      report('offline')
      // The screen says that it is reconnecting, so it must go on trying.
      if (online) timer = setTimeout(loadNext, OFFLINE_RETRY_MS)
    }
  }

  return {
    connection(now: boolean) {
      connected = now
      if (!now || phase === 'done') return
      if (phase === 'online start') return
      clearTimeout(timer)
      if (phase === 'waiting') phase = 'online start'
      loadNext()
    },
    /** The viewer wants another try, also of a service that has failed for good. */
    retry(): Promise<void> {
      if (phase === 'done') phase = connected ? 'online start' : 'offline start'
      loadNext()
      return lastLoad
    },
    stop() {
      clearTimeout(timer)
      phase = 'done'
    },
  }
}
