// The menu layouts around the content screens.
import { isBrowser, isPhone, isTablet, isTV } from '../device/platform'
import { navigationStore } from '../stores/navigationStore'

export const NAVIGATOR_TYPE = {
  BOTTOM: 'Bottom Menu',
  TOP: 'Top Menu',
  LEFT: 'Left Menu',
  DRAWER: 'Drawer',
  SPLIT: 'Split Menu',
  SPLIT_TOP_BOTTOM: 'Split Top + Bottom',
  TOP_LARGE: 'Top Large Menu',
  TOP_LEFT: 'Top Left Menu',
} as const

export type NavigatorType = (typeof NAVIGATOR_TYPE)[keyof typeof NAVIGATOR_TYPE]

// What a descriptor may ask for.
const SUPPORTED_NAVIGATOR_TYPES: readonly NavigatorType[] = [
  NAVIGATOR_TYPE.BOTTOM,
  NAVIGATOR_TYPE.TOP,
  NAVIGATOR_TYPE.LEFT,
  NAVIGATOR_TYPE.DRAWER,
  NAVIGATOR_TYPE.SPLIT,
  NAVIGATOR_TYPE.SPLIT_TOP_BOTTOM,
  NAVIGATOR_TYPE.TOP_LEFT,
]

export type FormFactors = { isTV: boolean; isTablet: boolean; isPhone: boolean; isBrowser: boolean }

/** Those of this device. */
export const deviceFormFactors = (): FormFactors => ({
  isTV: isTV(),
  isTablet: isTablet(),
  isPhone: isPhone(),
  isBrowser: isBrowser(),
})

export function fallbackNavigatorType(device: FormFactors): NavigatorType {
  if (device.isTV) return NAVIGATOR_TYPE.DRAWER
  if (device.isTablet) return NAVIGATOR_TYPE.LEFT
  return device.isBrowser ? NAVIGATOR_TYPE.TOP : NAVIGATOR_TYPE.BOTTOM
}

/** The descriptor's entry for this kind of device. */
export function navigatorKeyFor(device: FormFactors): 'mobile' | 'tablet' | 'browser' | 'television' | undefined {
  if (device.isPhone) return 'mobile'
  if (device.isTablet) return 'tablet'
  if (device.isBrowser) return 'browser'
  return device.isTV ? 'television' : undefined
}

/** The layouts that this kind of device can have. */
export function navigatorTypesFor({ isTV, isPhone }: FormFactors): readonly NavigatorType[] {
  const unfit: NavigatorType[] = []
  if (isTV || isPhone) unfit.push(NAVIGATOR_TYPE.SPLIT_TOP_BOTTOM)
  if (isPhone) unfit.push(NAVIGATOR_TYPE.TOP_LEFT)
  return SUPPORTED_NAVIGATOR_TYPES.filter(type => !unfit.includes(type))
}

type Holding = { isTablet: boolean; orientation: 'portrait' | 'landscape'; adaptiveEnabled: boolean }

/** A tablet that is held upright has no room for a menu at its side. */
export function resolveNavigatorType(type: string, { isTablet, orientation, adaptiveEnabled }: Holding): string {
  const isAtSide = type === NAVIGATOR_TYPE.LEFT || type === NAVIGATOR_TYPE.DRAWER
  return isAtSide && adaptiveEnabled && isTablet && orientation === 'portrait' ? NAVIGATOR_TYPE.BOTTOM : type
}

/** These show the descriptor's extra menus in a bar along the top. */
export const isExtramenuTopNavigator = (type: string): boolean =>
  type === NAVIGATOR_TYPE.SPLIT || type === NAVIGATOR_TYPE.SPLIT_TOP_BOTTOM

const current = () => navigationStore.getState().navigatorType

export function isBottomNavigator(): boolean {
  const type = current()
  return type === NAVIGATOR_TYPE.BOTTOM || (type === NAVIGATOR_TYPE.SPLIT && isPhone())
}

export function isTopNavigator(): boolean {
  const type = current()
  return (
    type === NAVIGATOR_TYPE.TOP ||
    type === NAVIGATOR_TYPE.TOP_LARGE ||
    type === NAVIGATOR_TYPE.TOP_LEFT ||
    type === NAVIGATOR_TYPE.SPLIT ||
    type === NAVIGATOR_TYPE.SPLIT_TOP_BOTTOM
  )
}

export function isLeftNavigator(): boolean {
  const type = current()
  return type === NAVIGATOR_TYPE.LEFT || type === NAVIGATOR_TYPE.DRAWER || (type === NAVIGATOR_TYPE.SPLIT && !isPhone())
}
