// Slow devices may show fewer rails on a page.
import { type ElementEntry, toScreenElement } from '../schemas/descriptor/elements'

const isRail = (entry: ElementEntry) => toScreenElement(entry)?.kind.endsWith('_rails') !== false

/** Keeps that share of the rails, but always one of them. Everything else stays. */
export function limitRailsForTier<T extends ElementEntry>(entries: readonly T[], percent: number): readonly T[] {
  if (!Number.isFinite(percent) || percent >= 100) return entries
  const count = entries.filter(isRail).length
  const kept = Math.max(1, Math.round((count * percent) / 100))
  if (kept >= count) return entries
  let left = kept
  return entries.filter(entry => !isRail(entry) || left-- > 0)
}
