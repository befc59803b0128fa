import { browserStorage } from './storage'

const cache = new Map<string, string>()

/** An id that lasts as long as the browser's storage or, without storage, as long as the page. */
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
