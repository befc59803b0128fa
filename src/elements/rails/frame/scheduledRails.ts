// Marks scheduled rails in the DOM, and tells whether one of them had the last focus.

import { getNestedRailIdentifier } from '../../../base/schemas/descriptor/elements'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { focusLayerAround } from '../../../kit/focus/nodes'

export const scheduledRailDataset = (styling: RailDescriptor) =>
  styling.scheduler ? { scheduled: getNestedRailIdentifier(styling) } : undefined

/** Whether the last focus on the page was in the rail. */
export function isScheduledRailFocused(styling: RailDescriptor): boolean {
  const id = getNestedRailIdentifier(styling)
  const hasLastFocus = (rail: HTMLElement) => rail.contains(focusLayerAround(rail)?.lastFocus?.target.element ?? null)
  const scheduledRails = [...document.querySelectorAll<HTMLElement>('[data-scheduled]')]
  return scheduledRails.some(rail => rail.dataset.scheduled === id && hasLastFocus(rail))
}
