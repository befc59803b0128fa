// The small local state of the application, as JSON under text keys. No storage error reaches a caller:
// what can't be read counts as missing.
import { documents } from '../../host/stored/documents'
import { secureStorage } from '../../host/stored/secureStorage'
import { keyValueStorage } from '../../host/stored/storage'

// The remembered credentials never lie in plain storage.
const SECRET_KEYS = new Set(['UserID', 'Pass'])

/** The storage itself: texts, and failures are the caller's. */
export const keyValueStore = {
  async get(key: string): Promise<string | undefined> {
    if (!SECRET_KEYS.has(key)) return keyValueStorage.get(key)
    const secret = await secureStorage.get(key)
    if (secret !== undefined) return secret
    const plain = await keyValueStorage.get(key)
    if (plain !== undefined) await keyValueStore.set(key, plain).catch(() => {})
    return plain
  },

  async set(key: string, text: string): Promise<void> {
    if (!SECRET_KEYS.has(key)) return keyValueStorage.set(key, text)
    await secureStorage.set(key, text)
    await keyValueStorage.remove(key)
  },
}

export async function storeJson(key: string, value: unknown): Promise<void> {
  try {
    await keyValueStore.set(key, JSON.stringify(value))
  } catch {
    // A full device would keep the credentials of whoever was here before, and sign in that account at the next start.
    if (SECRET_KEYS.has(key) && (await retrieveJson(key)) !== value) await removeItem(key)
  }
}

/** The caller names the type that it stored under the key. */
export async function retrieveJson<T = unknown>(key: string): Promise<T | undefined> {
  try {
    const text = await keyValueStore.get(key)
    return text === undefined ? undefined : JSON.parse(text)
  } catch {
    return undefined
  }
}

export async function removeItem(key: string): Promise<true> {
  const storages = SECRET_KEYS.has(key) ? [secureStorage, keyValueStorage] : [keyValueStorage]
  await Promise.allSettled(storages.map(storage => storage.remove(key)))
  return true
}

const webCacheName = (key: string) => `web/${key}.json`

/** What a browser page knows of the signed-in account when it loses its connection. Nothing is kept of null. */
export async function webCacheSet(key: string, value: unknown): Promise<void> {
  try {
    if (value === null) await documents.remove(webCacheName(key))
    else await documents.write(webCacheName(key), JSON.stringify(value))
  } catch {}
}

export async function webCacheGet<T = unknown>(key: string): Promise<T | null> {
  try {
    return JSON.parse((await documents.read(webCacheName(key))) ?? 'null')
  } catch {
    return null
  }
}
