// Runs work that must not run in two tabs at once. A tab that is closed or reloaded releases its lock automatically.
import { withPlatformPrefix } from '../page'

const queues = new Map<string, Promise<unknown>>()

/** Without browser locks, as on insecure pages, only the work within this page is queued. */
export async function withTabLock<Result>(name: string, work: () => Promise<Result>): Promise<Result> {
  let hasBegun = false
  try {
    return await navigator.locks.request(withPlatformPrefix(name), () => {
      hasBegun = true
      return work()
    })
  } catch (error) {
    if (hasBegun) throw error
    const turn = (queues.get(name) ?? Promise.resolve()).then(work)
    const end = turn.catch(() => {})
    queues.set(name, end)
    return turn
  }
}
