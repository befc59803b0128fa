// Small texts that outlive the page, in the browser's local storage.
import { withPlatformPrefix } from '../page'
import { testSwitch } from '../testSwitch'

const controls = testSwitch('storage', { fails: false })

function place(): Storage {
  if (controls.fails) throw new Error('A test made the storage fail')
  return window.localStorage
}

/** Answers at once; throws where the browser refuses. */
export const browserStorage = {
  get: (key: string): string | undefined => place().getItem(withPlatformPrefix(key)) ?? undefined,
  set: (key: string, value: string): void => place().setItem(withPlatformPrefix(key), value),
  remove: (key: string): void => place().removeItem(withPlatformPrefix(key)),
  keys(): string[] {
    const storage = place()
    const names = Array.from({ length: storage.length }, (_, index) => storage.key(index) ?? '')
    const start = withPlatformPrefix('')
    return names.filter(name => name.startsWith(start)).map(name => name.slice(start.length))
  },
}

export const keyValueStorage = {
  get: async (key: string): Promise<string | undefined> => browserStorage.get(key),
  set: async (key: string, value: string): Promise<void> => browserStorage.set(key, value),
  remove: async (key: string): Promise<void> => browserStorage.remove(key),
}
