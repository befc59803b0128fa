// Limits the number of rails on slow devices.
import { type ElementEntry, toScreenElement } from '../../base/schemas/descriptor/elements'

const isRail = (entry: ElementEntry) => toScreenElement(entry)?.kind.endsWith('_rails') !== false

/** Keeps the given percentage of the rails, but at least one. Other elements aren't affected. */
export function limitRailsForTier<T extends ElementEntry>(entries: readonly T[], percent: number): readonly T[] {
  if (!Number.isFinite(percent) || percent >= 100) return entries
  const count = entries.filter(isRail).length
  const limit = Math.max(1, Math.round((count * percent) / 100))
  if (limit >= count) return entries
  let remaining = limit
  return entries.filter(entry => !isRail(entry) || remaining-- > 0)
}
