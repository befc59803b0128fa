// Where the layout keys that a descriptor names become components. The start fills the registries.
import type { ComponentType } from 'react'

// Each layout has props of its own; who asks for a key knows them.
// biome-ignore lint/suspicious/noExplicitAny: see above
type Layout = ComponentType<any>

// The name only tells the registries apart.
function layoutTable(name: string, layouts: Map<string, Layout>) {
  return {
    name,
    register: (key: string, layout: Layout): void => void layouts.set(key, layout),
    has: (key: string) => layouts.has(key),
    get: (key: string | null | undefined): Layout | null => layouts.get(key ?? '') ?? null,
  }
}

export const createPlayerRegistry = (name: string) => layoutTable(name, new Map())

export function createElementRegistry(name: string) {
  const layouts = new Map<string, Layout>()
  return {
    ...layoutTable(name, layouts),
    // The first registered key that the descriptor's entry holds, whatever its value.
    resolve(entry: object | null | undefined): [key: string, layout: Layout] | null {
      for (const [key, layout] of layouts) if (entry && key in entry) return [key, layout]
      return null
    },
  }
}

export const detailRegistry = createElementRegistry('detail')
export const heroRegistry = createElementRegistry('hero')
/** Parts of screens that stand on a higher floor than the screens themselves, by their names. */
export const screenPartRegistry = layoutTable('screen part', new Map())
/** What dialogs hold whose code isn't loaded with all others, by the dialog's type. */
export const modalRegistry = layoutTable('modal', new Map())
export const playerRegistry = createPlayerRegistry('player')
