// Stores secrets, encrypted with a key that no script can read. Where the browser has no such keys, secrets last as
// long as the page.
import { del, get, set, update } from 'idb-keyval'
import { platformDatabase } from './database'

type Sealed = { iv: Uint8Array<ArrayBuffer>; data: ArrayBuffer }

const KEY = 'key'
const entryName = (name: string) => `value:${name}`
const bytes = (text: string) => new TextEncoder().encode(text)

const database = platformDatabase('secureStorage')
const session = new Map<string, string>()
const isSessionOnly = () => typeof indexedDB === 'undefined' || !globalThis.crypto?.subtle

let keyPromise: Promise<CryptoKey> | undefined

function getKey(): Promise<CryptoKey> {
  keyPromise ??= loadKey().catch(error => {
    keyPromise = undefined
    throw error
  })
  return keyPromise
}

async function loadKey(): Promise<CryptoKey> {
  const found = await get<CryptoKey>(KEY, database())
  if (found) return found
  const created = await crypto.subtle.generateKey({ name: 'AES-GCM', length: 256 }, false, ['encrypt', 'decrypt'])
  // Another tab may have stored its key meanwhile: the first one stays.
  let key = created
  await update<CryptoKey>(
    KEY,
    stored => {
      key = stored ?? created
      return key
    },
    database(),
  )
  return key
}

// The name is part of the authenticated data, so that a value can't be passed off as another one.
const cipher = (name: string, iv: Uint8Array<ArrayBuffer>) => ({ name: 'AES-GCM', iv, additionalData: bytes(name) })

export const secureStorage = {
  /** A value that can't be decrypted counts as missing. */
  async get(name: string): Promise<string | undefined> {
    if (isSessionOnly()) return session.get(name)
    const sealed = await get<Sealed>(entryName(name), database())
    if (!sealed) return undefined
    const key = await getKey()
    try {
      return new TextDecoder().decode(await crypto.subtle.decrypt(cipher(name, sealed.iv), key, sealed.data))
    } catch {
      return undefined
    }
  },

  async set(name: string, value: string): Promise<void> {
    if (isSessionOnly()) {
      session.set(name, value)
      return
    }
    const iv = crypto.getRandomValues(new Uint8Array(12))
    const data = await crypto.subtle.encrypt(cipher(name, iv), await getKey(), bytes(value))
    await set(entryName(name), { iv, data } satisfies Sealed, database())
  },

  async remove(name: string): Promise<void> {
    if (isSessionOnly()) session.delete(name)
    else await del(entryName(name), database())
  },
}
