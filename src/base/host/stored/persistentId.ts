import { browserStorage } from './storage'

const cache = new Map<string, string>()

/**
 * An id that is created once. It lasts as long as the browser's storage, or as long as the page where there is none.
 */
export function persistentId(name: string, make: () => string): string {
  let id = cache.get(name)
  if (id) return id
  try {
    id = browserStorage.get(name)
  } catch {}
  if (!id) {
    id = make()
    try {
      browserStorage.set(name, id)
    } catch {}
  }
  cache.set(name, id)
  return id
}
