// Work that must not run in two tabs at once. A tab that is closed or loaded anew lets go by itself.
import { withPlatformPrefix } from '../page'

const lines = new Map<string, Promise<unknown>>()

/** Browsers have locks only on secure pages, and may refuse them: then only this page's own work takes turns. */
export async function withTabLock<Result>(name: string, work: () => Promise<Result>): Promise<Result> {
  let hasBegun = false
  try {
    return await navigator.locks.request(withPlatformPrefix(name), () => {
      hasBegun = true
      return work()
    })
  } catch (error) {
    if (hasBegun) throw error
    const turn = (lines.get(name) ?? Promise.resolve()).then(work)
    const end = turn.catch(() => {})
    lines.set(name, end)
    return turn
  }
}
