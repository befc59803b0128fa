// Measures the main thread's processor time from a trace. Unlike elapsed time, it hardly changes on a busy machine.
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

async function traceWhile(browser: Browser, page: Page, action: () => Promise<void>): Promise<TraceEvent[]> {
  await browser.startTracing(page, { categories: ['devtools.timeline', 'disabled-by-default-devtools.timeline'] })
  await action()
  const events: TraceEvent[] = JSON.parse(String(await browser.stopTracing())).traceEvents
  return events.sort((a, b) => a.ts - b.ts)
}

const isKey = ({ name, args }: TraceEvent) => name === 'EventDispatch' && args?.data?.type === 'keydown'
const sumCpuTime = (tasks: TraceEvent[]) => tasks.reduce((sum, { tdur = 0 }) => sum + tdur, 0) / 1000

/**
 * Milliseconds of processor time that the main thread needs for everything during `pressKeys`. It must press at least
 * one key.
 */
export async function cpuTimeDuring(browser: Browser, page: Page, pressKeys: () => Promise<void>): Promise<number> {
  const events = await traceWhile(browser, page, pressKeys)
  const key = events.find(isKey)
  return sumCpuTime(events.filter(({ name, pid, tid }) => name === 'RunTask' && pid === key?.pid && tid === key.tid))
}

/** For each key that `pressKeys` presses: the milliseconds of processor time until its frame is committed. */
export async function cpuTimePerKey(browser: Browser, page: Page, pressKeys: () => Promise<void>): Promise<number[]> {
  const events = await traceWhile(browser, page, pressKeys)
  return events.filter(isKey).map(key => {
    const later = events.filter(
      ({ pid, tid, ts, dur }) => pid === key.pid && tid === key.tid && dur && ts + dur >= key.ts,
    )
    const committedAt = later.find(({ name }) => name === 'Commit')?.ts ?? key.ts
    return sumCpuTime(later.filter(({ name, ts }) => name === 'RunTask' && ts <= committedAt))
  })
}
