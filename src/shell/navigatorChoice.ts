// Which menu layout this device gets: the descriptor's wish, where the device can have it.

import { isBrowser, isPhone, isTablet, isTV } from '../app/device/platform'
import {
  type FormFactors,
  fallbackNavigatorType,
  NAVIGATOR_TYPE,
  type NavigatorType,
  SUPPORTED_NAVIGATOR_TYPES,
} from '../app/routes/navigatorTypes'
import { appStore } from '../app/stores/appStore'
import { navigationStore } from '../app/stores/navigationStore'
import { preloadMenu } from '../menus/MenuNavigator'
import type { AppDescriptor } from '../schemas/descriptor'

export function chooseNavigatorType(navigators: AppDescriptor['navigators'], device: FormFactors): NavigatorType {
  const fallback = fallbackNavigatorType(device)
  const wish = navigatorOf(navigators, device)?.type
  if (wish === NAVIGATOR_TYPE.SPLIT_TOP_BOTTOM && (device.isTV || device.isPhone)) return fallback
  if (wish === NAVIGATOR_TYPE.TOP_LEFT && device.isPhone) return fallback
  return SUPPORTED_NAVIGATOR_TYPES.find(type => type === wish) ?? fallback
}

function navigatorOf(navigators: AppDescriptor['navigators'], device: FormFactors) {
  if (device.isPhone) return navigators?.mobile
  if (device.isTablet) return navigators?.tablet
  if (device.isBrowser) return navigators?.browser
  return device.isTV ? navigators?.television : undefined
}

export function setNavigatorType(): void {
  const device = { isTV: isTV(), isTablet: isTablet(), isPhone: isPhone(), isBrowser: isBrowser() }
  const { navigators } = appStore.getState().application
  const navigatorType = chooseNavigatorType(navigators, device)
  navigationStore.setState({ navigatorType })
  preloadMenu(navigatorType)
}
