// How a page finds the element again that has led to it: its route says where that stands, and the descriptor has the rest.
import { findScreen } from '../../app/routes/currentScreen'
import { appStore } from '../../app/stores/appStore'
import { elementsOf, type ScreenElement } from '../../schemas/descriptor/elements'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { withListType } from '../multirail/categoryRows'
import { getNestedRailIdentifier } from '../nestedRailIdentifier'
import { isMultirailKey } from '../railElements'

/** `screen`: the type of the descriptor's screen. */
export type ElementPlace = { screen?: string; element?: string }

export const placeOf = (styling: RailDescriptor, screen: string): ElementPlace => ({
  screen,
  element: getNestedRailIdentifier(styling),
})

export function elementAt({ screen = '', element }: ElementPlace): ScreenElement | undefined {
  return elementsOf(findScreen(appStore.getState().application, screen)?.content)
    .map(({ kind, styling }) => ({ kind, styling: isMultirailKey(kind) ? withListType(styling, screen) : styling }))
    .find(({ styling }) => getNestedRailIdentifier(styling) === element)
}
