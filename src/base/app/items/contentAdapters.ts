// The registries of the adapters for content types, and for their seasons and units.
import type { ContentAdapter, SubItemAdapter } from './adapterTypes'

/**
 * The returned functions share one map through their closure and don't use `this`, so they can be
 * exported on their own. Registering a name again replaces its earlier adapter.
 */
function adapterRegistry<Adapter>(kind: string) {
  const adapters = new Map<string, Adapter>()
  return {
    register: (adapter: Adapter, names: string[]) => {
      for (const name of names) adapters.set(name, adapter)
    },
    has: (name: string) => adapters.has(name),
    find: (name = '') => adapters.get(name),
    // For callers that can't go on without an adapter: an unregistered name throws, where `find`
    // returns undefined.
    get: (name: string): Adapter => {
      const adapter = adapters.get(name)
      if (!adapter) throw new Error(`No ${kind} adapter registered for type: "${name}"`)
      return adapter
    },
  }
}

const content = adapterRegistry<ContentAdapter>('content')
const subItems = adapterRegistry<SubItemAdapter>('sub-item')

/**
 * The player's route is a key too, so a screen name leads to the adapter. Lookups fail until this
 * has run for the type.
 */
export const registerContentType = (adapter: ContentAdapter) =>
  content.register(adapter, [adapter.type, adapter.playerRoute, ...adapter.aliases])
export const getContentAdapter = content.get
export const hasContentAdapter = content.has
/** Returns undefined for a name without an adapter. */
export const findContentAdapter = content.find

export const registerSubItemAdapter = (adapter: SubItemAdapter) =>
  subItems.register(adapter, [adapter.type, ...adapter.aliases])
export const getSubItemAdapter = subItems.get
export const hasSubItemAdapter = subItems.has
