// Chooses the menu layout: the one in the descriptor if the device supports it, or else the device's default.

import {
  deviceFormFactors,
  type FormFactors,
  fallbackNavigatorType,
  type NavigatorType,
  navigatorKeyFor,
  navigatorTypesFor,
} from '../app/routes/navigatorTypes'
import { appStore } from '../app/stores/appStore'
import { navigationStore } from '../app/stores/navigationStore'
import { preloadMenu } from '../menus/MenuNavigator'
import type { AppDescriptor } from '../schemas/descriptor'

export function chooseNavigatorType(navigators: AppDescriptor['navigators'], device: FormFactors): NavigatorType {
  const entry = navigatorKeyFor(device)
  const requestedType = entry && navigators?.[entry]?.type
  return navigatorTypesFor(device).find(type => type === requestedType) ?? fallbackNavigatorType(device)
}

export function setNavigatorType(): void {
  const { navigators } = appStore.getState().application
  const navigatorType = chooseNavigatorType(navigators, deviceFormFactors())
  navigationStore.setState({ navigatorType })
  preloadMenu(navigatorType)
}
