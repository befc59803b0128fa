// Stores small texts in the browser's local storage.
import { withPlatformPrefix } from '../page'
import { testSwitch } from '../testSwitch'

const controls = testSwitch('storage', { fails: false })

function getStorage(): Storage {
  if (controls.fails) throw new Error('A test made the storage fail')
  return window.localStorage
}

/** The calls throw an error where the browser refuses access. */
export const browserStorage = {
  get: (key: string): string | undefined => getStorage().getItem(withPlatformPrefix(key)) ?? undefined,
  set: (key: string, value: string): void => getStorage().setItem(withPlatformPrefix(key), value),
  remove: (key: string): void => getStorage().removeItem(withPlatformPrefix(key)),
  keys(): string[] {
    const storage = getStorage()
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
