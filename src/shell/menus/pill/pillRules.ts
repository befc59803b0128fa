// Rules for the bottom pill: its entries, the corners of its buttons, and when it is hidden.
import type { MenuButtonItem } from '../buttons'

/** The entries that the top bar doesn't have, with the account at the end. */
export function selectSplitPillItems(
  items: readonly MenuButtonItem[],
  topBarMenus: readonly string[],
): MenuButtonItem[] {
  const remaining = items.filter(({ menu }) => !topBarMenus.includes(menu))
  const account = remaining.find(({ menu }) => menu === 'Account')
  return account ? [...remaining.filter(({ menu }) => menu !== 'Account'), account] : remaining
}

/** Corner radii for an element inside a box, at a distance of `gap`. */
export const insetCornerRadii = (radii: Record<string, number>, gap: number): Record<string, number> =>
  Object.fromEntries(Object.entries(radii).map(([corner, radius]) => [corner, Math.max(0, radius - gap)]))

/** On tablets, but not in their browsers, the pill hides together with the top bar. */
export const isSplitPillHidden = (on: { phone: boolean; web: boolean; splitTopVisible: boolean }): boolean =>
  !on.phone && !on.web && !on.splitTopVisible
