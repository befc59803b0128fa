// Turns the machine's reports into a steady answer: a connection counts at once, a loss only after a grace period and
// a failed probe.
const DISCONNECT_GRACE_MS = 4000

type Inputs = {
  set: (reachable: boolean) => void
  probe: () => Promise<boolean>
  graceMs?: number
}

export function createReachabilityFilter({ set, probe, graceMs = DISCONNECT_GRACE_MS }: Inputs) {
  let timer: ReturnType<typeof setTimeout> | undefined
  // A probe that was overtaken by a newer report changes nothing.
  let generation = 0

  function probeAfterGrace() {
    timer = setTimeout(async () => {
      const mine = ++generation
      const reachable = await probe().catch(() => false)
      if (mine !== generation) return
      set(reachable)
      // While the probe contradicts the report, it is repeated.
      if (reachable) probeAfterGrace()
    }, graceMs)
  }

  function stop() {
    clearTimeout(timer)
    generation += 1
  }

  return {
    // Undefined: not known yet, which changes nothing.
    report(reachable: boolean | undefined) {
      stop()
      if (reachable) set(true)
      else if (reachable === false) probeAfterGrace()
    },
    stop,
  }
}
