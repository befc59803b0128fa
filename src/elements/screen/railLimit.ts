// Limits the number of rails on slow devices.
import type { ScreenElement } from '../../base/schemas/descriptor/elements'

const isRail = ({ kind }: ScreenElement) => kind.endsWith('_rails')

/** Keeps the given percentage of the rails, but at least one. */
export function limitRailsForTier<T extends ScreenElement>(elements: T[], percent: number): T[] {
  if (!Number.isFinite(percent) || percent >= 100) return elements
  const count = elements.filter(isRail).length
  const limit = Math.max(1, Math.round((count * percent) / 100))
  if (limit >= count) return elements
  let remaining = limit
  return elements.filter(element => !isRail(element) || remaining-- > 0)
}
