// Marks scheduled rails in the DOM, so that none is removed while the viewer is in it.
import { containersAround, focusLayerOf } from '../../focus/nodes'
import { getNestedRailIdentifier } from '../../schemas/descriptor/elements'
import type { RailDescriptor } from '../../schemas/descriptor/rail'

export const scheduledRailDataset = (styling: RailDescriptor) =>
  styling.scheduler ? { scheduled: getNestedRailIdentifier(styling) } : undefined

/** Also true while a dialog or another page has the focus and will return it to the rail. */
export function isScheduledRailFocused(styling: RailDescriptor): boolean {
  const id = getNestedRailIdentifier(styling)
  const hasLastFocus = (rail: HTMLElement) =>
    rail.contains(focusLayerOf(containersAround(rail))?.lastFocus?.target.element ?? null)
  const scheduledRails = [...document.querySelectorAll<HTMLElement>('[data-scheduled]')]
  return scheduledRails.some(rail => rail.dataset.scheduled === id && hasLastFocus(rail))
}
