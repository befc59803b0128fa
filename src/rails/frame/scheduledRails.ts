// Scheduled rails are marked in the page, so that none goes while the viewer is in it.
import { containersAround, focusLayerOf } from '../../focus/nodes'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { getNestedRailIdentifier } from '../nestedRailIdentifier'

export const scheduledRailDataset = (styling: RailDescriptor) =>
  styling.scheduler ? { scheduled: getNestedRailIdentifier(styling) } : undefined

/** Also while a dialog or another page, which leads back there, has the focus. */
export function isScheduledRailFocused(styling: RailDescriptor): boolean {
  const id = getNestedRailIdentifier(styling)
  const holds = (rail: HTMLElement) => rail.contains(focusLayerOf(containersAround(rail))?.last?.target.element ?? null)
  const marked = [...document.querySelectorAll<HTMLElement>('[data-scheduled]')]
  return marked.some(rail => rail.dataset.scheduled === id && holds(rail))
}
