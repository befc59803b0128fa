// Runs work that must not run in two tabs at once.
import { withPlatformPrefix } from '../page'

const queues = new Map<string, Promise<unknown>>()

/** Without browser locks, as on insecure pages, other tabs aren't taken into account. */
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
