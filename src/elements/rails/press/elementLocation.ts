// The location of an element in the descriptor, for the parameters of a route.
import { findScreen } from '../../../base/app/routes/currentScreen'
import { appStore } from '../../../base/app/stores/appStore'
import { getNestedRailIdentifier, type ScreenElement } from '../../../base/schemas/descriptor/elements'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { isMultirailKey } from '../elements'
import { withListType } from '../multirail/categoryRows'

/** `screen` is the type of the descriptor's screen. */
export type ElementLocation = { screen?: string; element?: string }

export const getElementLocation = (styling: RailDescriptor, screen: string): ElementLocation => ({
  screen,
  element: getNestedRailIdentifier(styling),
})

export function findElementAt({ screen = '', element }: ElementLocation): ScreenElement | undefined {
  const { content = [] } = findScreen(appStore.getState().application, screen) ?? {}
  return content
    .map(({ kind, styling }) => ({ kind, styling: isMultirailKey(kind) ? withListType(styling, screen) : styling }))
    .find(({ styling }) => getNestedRailIdentifier(styling) === element)
}
