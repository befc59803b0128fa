// Turns the machine's reports into a steady answer: a connection counts at once, a loss only after a grace period and
// a failed probe. A machine may be wrong for long, so while it reports a loss the probes go on: whoever answers is there.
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
    // Undefined: not known yet, which changes nothing.
    report(reachable: boolean | undefined) {
      stop()
      isLost = false
      if (reachable) set(true)
      else if (reachable === false) probeAfterGrace()
    },
    stop,
  }
}
