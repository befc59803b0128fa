import { createStore, type UseStore } from 'idb-keyval'
import { withPlatformPrefix } from '../page'
import { testSwitch } from '../testSwitch'

/** A database for this build only, opened on first use. A test can make it fail by the switch of the same name. */
export function platformDatabase(name: string): () => UseStore {
  const controls = testSwitch(name, { fails: false })
  let store: UseStore | undefined
  return () => {
    if (controls.fails) throw new Error(`A test made "${name}" fail`)
    store ??= createStore(withPlatformPrefix(name), name)
    return store
  }
}
