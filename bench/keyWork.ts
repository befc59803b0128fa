// The main thread's own processor time, read from a trace: unlike the clock, it holds steady on a busy machine.
import type { Browser, Page } from '@playwright/test'

type TraceEvent = {
  name: string
  pid: number
  tid: number
  /** Start, duration and processor time, in microseconds. */
  ts: number
  dur?: number
  tdur?: number
  args?: { data?: { type?: string } }
}

/** For each key that `pressKeys` presses, the milliseconds of work until its frame is handed over. */
export async function workPerKey(browser: Browser, page: Page, pressKeys: () => Promise<void>): Promise<number[]> {
  await browser.startTracing(page, { categories: ['devtools.timeline', 'disabled-by-default-devtools.timeline'] })
  await pressKeys()
  const events: TraceEvent[] = JSON.parse(String(await browser.stopTracing())).traceEvents
  events.sort((a, b) => a.ts - b.ts)
  return events
    .filter(({ name, args }) => name === 'EventDispatch' && args?.data?.type === 'keydown')
    .map(key => {
      const later = events.filter(
        ({ pid, tid, ts, dur }) => pid === key.pid && tid === key.tid && dur && ts + dur >= key.ts,
      )
      const drawn = later.find(({ name }) => name === 'Commit')?.ts ?? key.ts
      const tasks = later.filter(({ name, ts }) => name === 'RunTask' && ts <= drawn)
      return tasks.reduce((sum, { tdur = 0 }) => sum + tdur, 0) / 1000
    })
}
