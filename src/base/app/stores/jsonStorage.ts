// Stores values on the device.
import { documents } from '../../host/stored/documents'
import { secureStorage } from '../../host/stored/secureStorage'
import { keyValueStorage } from '../../host/stored/storage'

// These credentials belong in the secure storage.
const SECRET_KEYS = new Set(['UserID', 'Pass'])

/** Callers have to handle storage errors. */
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
    // Removes the previous credentials, with which the next start might sign in to the previous account.
    if (SECRET_KEYS.has(key) && (await retrieveJson(key)) !== value) await removeItem(key)
  }
}

/** The type parameter isn't checked against the stored value. */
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

/** Null deletes the record. */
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
