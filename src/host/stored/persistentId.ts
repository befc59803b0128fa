import { browserStorage } from './storage'

const known = new Map<string, string>()

/** An id that is made once: it lasts as long as the browser's storage, or for this run where there is none. */
export function persistentId(name: string, make: () => string): string {
  let id = known.get(name)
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
  known.set(name, id)
  return id
}
