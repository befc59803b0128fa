// What the pill holds, and how its corners run.
import type { MenuButtonItem } from '../menuButtons'

/** Without what the top bar shows already, and with the account last. */
export function selectSplitPillItems(items: readonly MenuButtonItem[], dropped: readonly string[]): MenuButtonItem[] {
  const kept = items.filter(({ menu }) => !dropped.includes(menu))
  const account = kept.find(({ menu }) => menu === 'Account')
  return account ? [...kept.filter(({ menu }) => menu !== 'Account'), account] : kept
}

/** The corners of what stands `gap` inside a box, so that they run parallel to the box's. */
export const insetCornerRadii = (radii: Record<string, number>, gap: number): Record<string, number> =>
  Object.fromEntries(Object.entries(radii).map(([corner, radius]) => [corner, Math.max(0, radius - gap)]))

/** Only a tablet's pill leaves with the top bar. */
export const isSplitPillHidden = (on: { phone: boolean; web: boolean; splitTopVisible: boolean }): boolean =>
  !on.phone && !on.web && !on.splitTopVisible
