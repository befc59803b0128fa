// Scheduled rails are marked in the page, so that none goes while the viewer is in it.
import { containersAround, layerOf } from '../../focus/nodes'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { getNestedRailIdentifier } from '../nestedRailIdentifier'

export const scheduleMark = (styling: RailDescriptor) =>
  styling.scheduler ? { scheduled: getNestedRailIdentifier(styling) } : undefined

/** Also while a dialog or another page, which leads back there, has the focus. */
export const holdsFocus = (styling: RailDescriptor): boolean =>
  [...document.querySelectorAll<HTMLElement>('[data-scheduled]')].some(rail => {
    const last = layerOf(containersAround(rail))?.last
    return rail.dataset.scheduled === getNestedRailIdentifier(styling) && rail.contains(last?.target.element ?? null)
  })
