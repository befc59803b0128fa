// Who holds which focus key. Pages stay mounted under the page on top, so a key may have several holders.
import { type FocusNode, isReachable } from './nodes'

/** No element ever has this key: a move that is led to it stays where it is. */
export const BLOCKED = 'non-existing-key'

/** Down from what fills a page to its end: to the menu below it, if there is one, and nowhere else. */
export const MENU_BELOW = ['menu-bottom', BLOCKED]

const holders = new Map<string, FocusNode[]>()

export function registerFocusKey(key: string, node: FocusNode): void {
  const known = holders.get(key)
  if (known) known.push(node)
  else holders.set(key, [node])
}

export function unregisterFocusKey(key: string, node: FocusNode): void {
  const known = holders.get(key)
  const at = known?.indexOf(node) ?? -1
  if (!known || at < 0) return
  known.splice(at, 1)
  if (known.length === 0) holders.delete(key)
}

/** The newest holder that nothing covers. */
export function nodeByFocusKey(key: string): FocusNode | undefined {
  const known = holders.get(key)
  if (!known) return undefined
  for (let at = known.length - 1; at >= 0; at--) {
    const node = known[at]
    if (node && isReachable(node.element)) return node
  }
  return undefined
}
