// Maps layout keys of the descriptor, and other names, to components.
import type { ComponentType } from 'react'

// Each layout has its own props, and the caller that requests a key knows them.
// biome-ignore lint/suspicious/noExplicitAny: see above
type Layout = ComponentType<any>

// `name` is for debugging.
function createRegistry(name: string, layouts: Map<string, Layout>) {
  return {
    name,
    register: (key: string, layout: Layout): void => void layouts.set(key, layout),
    has: (key: string) => layouts.has(key),
    get: (key: string | null | undefined): Layout | null => layouts.get(key ?? '') ?? null,
  }
}

export const createPlayerRegistry = (name: string) => createRegistry(name, new Map())

export function createElementRegistry(name: string) {
  const layouts = new Map<string, Layout>()
  return {
    ...createRegistry(name, layouts),
    // Returns the layout that was registered first among the keys of the entry, even if the key's value is null.
    resolve(entry: object | null | undefined): [key: string, layout: Layout] | null {
      for (const [key, layout] of layouts) if (entry && key in entry) return [key, layout]
      return null
    },
  }
}

export const detailRegistry = createElementRegistry('detail')
export const heroRegistry = createElementRegistry('hero')
/** Components that other modules render by name, without importing them. */
export const screenPartRegistry = createRegistry('page component', new Map())
/** The contents of some dialogs, by the dialog's type. */
export const modalRegistry = createRegistry('modal', new Map())
export const playerRegistry = createPlayerRegistry('player')
