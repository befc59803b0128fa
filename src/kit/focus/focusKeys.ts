// Finds elements by their focus key. Pages stay mounted under the page on top, so several elements may have the same
// key.
import { type FocusNode, isReachable } from './nodes'

/** A key that no element has: a move that leads to it leaves the focus where it is. */
export const BLOCKED_DIRECTION = 'non-existing-key'

/** As `nextFocusDown`, this leads to the menu at the bottom or, without such a menu, nowhere. */
export const MENU_BELOW = ['menu-bottom', BLOCKED_DIRECTION]

const nodesByKey = new Map<string, FocusNode[]>()

export function registerFocusKey(key: string, node: FocusNode): void {
  const nodes = nodesByKey.get(key)
  if (nodes) nodes.push(node)
  else nodesByKey.set(key, [node])
}

export function unregisterFocusKey(key: string, node: FocusNode): void {
  const nodes = nodesByKey.get(key)
  const index = nodes?.indexOf(node) ?? -1
  if (!nodes || index < 0) return
  nodes.splice(index, 1)
  if (nodes.length === 0) nodesByKey.delete(key)
}

/** The newest reachable element with this key. */
export function nodeByFocusKey(key: string): FocusNode | undefined {
  const nodes = nodesByKey.get(key)
  if (!nodes) return undefined
  for (let index = nodes.length - 1; index >= 0; index--) {
    const node = nodes[index]
    if (node && isReachable(node.element)) return node
  }
  return undefined
}
