// Debounces the browser's reports: a connection counts at once, a loss only after a grace period and a failed probe.
// The probes continue while a loss is reported.
const DISCONNECT_GRACE_MS = 4000

type Inputs = {
  set: (reachable: boolean) => void
  probe: () => Promise<boolean>
  graceMs?: number
}

export function createReachabilityFilter({ set, probe, graceMs = DISCONNECT_GRACE_MS }: Inputs) {
  let timer: ReturnType<typeof setTimeout> | undefined
  // Increases with each report and each probe, so that the result of an outdated probe is ignored.
  let generation = 0
  let isLost = false

  function probeAfterGrace() {
    timer = setTimeout(async () => {
      const mine = ++generation
      const reachable = await probe().catch(() => false)
      if (mine !== generation) return
      if (reachable || !isLost) set(reachable)
      isLost = !reachable
      probeAfterGrace()
    }, graceMs)
  }

  function stop() {
    clearTimeout(timer)
    generation += 1
  }

  return {
    // `undefined` means that the state isn't known yet.
    report(reachable: boolean | undefined) {
      stop()
      isLost = false
      if (reachable) set(true)
      else if (reachable === false) probeAfterGrace()
    },
    stop,
  }
}
