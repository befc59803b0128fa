// Executes long computations, which are generators that yield after each step, and lets the page respond in between.

import { awakeTimeMs } from '../clocks/deviceClock'

const SLICE_MS = 25

export async function runInSlices<Result>(steps: Generator<void, Result>): Promise<Result> {
  let sliceEnd = awakeTimeMs() + SLICE_MS
  for (;;) {
    const step = steps.next()
    if (step.done) return step.value
    if (awakeTimeMs() < sliceEnd) continue
    await nextTask()
    sliceEnd = awakeTimeMs() + SLICE_MS
  }
}

// Not `setTimeout`, which browsers throttle in hidden pages.
function nextTask(): Promise<void> {
  const { port1, port2 } = new MessageChannel()
  return new Promise(resolve => {
    port1.onmessage = () => {
      port1.close()
      resolve()
    }
    port2.postMessage(null)
  })
}
