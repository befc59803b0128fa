// Work that must not run in two tabs at once. A tab that is closed or loaded anew lets go by itself.
import { ownName } from '../page'

/** Browsers have locks only on secure pages, and may refuse them: then the work runs without. */
export async function aloneAmongTabs<Result>(name: string, work: () => Promise<Result>): Promise<Result> {
  let hasBegun = false
  try {
    return await navigator.locks.request(ownName(name), () => {
      hasBegun = true
      return work()
    })
  } catch (error) {
    if (hasBegun) throw error
    return work()
  }
}
