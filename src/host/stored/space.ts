import { pageGlobal } from '../page'

type Space = { usage?: number; quota?: number }

/** What the browser has stored for the application and what it would still take, in bytes. Nothing when it won't tell. */
export async function storageSpace(): Promise<{ used: number; free: number } | undefined> {
  const storage = (pageGlobal('navigator') as { storage?: { estimate?(): Promise<Space> } } | undefined)?.storage
  const { usage, quota } = (await storage?.estimate?.().catch(() => undefined)) ?? {}
  return usage === undefined || quota === undefined ? undefined : { used: usage, free: Math.max(0, quota - usage) }
}
