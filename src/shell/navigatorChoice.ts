// Chooses the menu layout: the one in the descriptor if the device supports it, or else the device's default.

import {
  deviceFormFactors,
  type FormFactors,
  fallbackNavigatorType,
  type NavigatorType,
  navigatorKeyFor,
  navigatorTypesFor,
} from '../base/app/routes/navigatorTypes'
import { appStore } from '../base/app/stores/appStore'
import { navigationStore } from '../base/app/stores/navigationStore'
import type { AppDescriptor } from '../base/schemas/descriptor'
import { preloadMenu } from './menus/MenuNavigator'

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
