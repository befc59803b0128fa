/*
 * Creates an IndexedDB store on the first call of the returned function and reuses it afterwards,
 * unless a test switch makes the call throw.
 */
import { createStore, type UseStore } from 'idb-keyval'
import { withPlatformPrefix } from '../page'
import { testSwitch } from '../testSwitch'

/** A database of this platform, opened on first use. */
export function platformDatabase(name: string): () => UseStore {
  const controls = testSwitch(name, { fails: false })
  let store: UseStore | undefined
  return () => {
    if (controls.fails) throw new Error(`A test made "${name}" fail`)
    store ??= createStore(withPlatformPrefix(name), name)
    return store
  }
}
