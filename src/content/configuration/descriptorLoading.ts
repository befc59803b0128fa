// When the descriptor is loaded: at once with a connection, otherwise after a short wait (a phone has a copy), and
// then again at each connection until the service has answered. An application that runs is never taken away.
import type { LoadResult } from './appLoader'

// 'offline': a television that waits for its connection.
export type AppInfoLoaded = 'loading' | 'loaded' | 'offline' | 'error'

const OFFLINE_START_WAIT_MS = 3000
const OFFLINE_RETRY_MS = 3000

type Inputs = {
  load: () => Promise<LoadResult>
  report: (state: AppInfoLoaded) => void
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
    const online = connected
    const { success } = await load().catch(() => ({ success: false }))
    hasDescriptor ||= success
    if (phase === 'online start' || (success && online)) phase = 'done'
    if (hasDescriptor) report('loaded')
    else if (phase === 'done' || !waitsForConnection) report('error')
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
    stop() {
      clearTimeout(timer)
      phase = 'done'
    },
  }
}
