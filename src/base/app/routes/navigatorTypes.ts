// The menu layouts ("navigators") that can surround the content pages, and the devices that support them.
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

// The types that a descriptor can choose.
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

/** The key of the entry in the descriptor's `navigators` whose `type` applies to the device. */
export function navigatorKeyFor(device: FormFactors): 'mobile' | 'tablet' | 'browser' | 'television' | undefined {
  if (device.isPhone) return 'mobile'
  if (device.isTablet) return 'tablet'
  if (device.isBrowser) return 'browser'
  return device.isTV ? 'television' : undefined
}

export function navigatorTypesFor({ isTV, isPhone }: FormFactors): readonly NavigatorType[] {
  const unsupported: NavigatorType[] = []
  if (isTV || isPhone) unsupported.push(NAVIGATOR_TYPE.SPLIT_TOP_BOTTOM)
  if (isPhone) unsupported.push(NAVIGATOR_TYPE.TOP_LEFT)
  return SUPPORTED_NAVIGATOR_TYPES.filter(type => !unsupported.includes(type))
}

/** A tablet in portrait gets a bottom menu instead of a left menu or a drawer. */
export function resolveNavigatorType(type: string, orientation: 'portrait' | 'landscape'): string {
  const isAtSide = type === NAVIGATOR_TYPE.LEFT || type === NAVIGATOR_TYPE.DRAWER
  return isAtSide && isTablet() && orientation === 'portrait' ? NAVIGATOR_TYPE.BOTTOM : type
}

export const isExtramenuTopNavigator = (type: string): boolean =>
  type === NAVIGATOR_TYPE.SPLIT || type === NAVIGATOR_TYPE.SPLIT_TOP_BOTTOM

const currentType = () => navigationStore.getState().navigatorType

export function isBottomNavigator(): boolean {
  const type = currentType()
  return type === NAVIGATOR_TYPE.BOTTOM || (type === NAVIGATOR_TYPE.SPLIT && isPhone())
}

export function isTopNavigator(): boolean {
  const type = currentType()
  return (
    type === NAVIGATOR_TYPE.TOP ||
    type === NAVIGATOR_TYPE.TOP_LARGE ||
    type === NAVIGATOR_TYPE.TOP_LEFT ||
    type === NAVIGATOR_TYPE.SPLIT ||
    type === NAVIGATOR_TYPE.SPLIT_TOP_BOTTOM
  )
}

export function isLeftNavigator(): boolean {
  const type = currentType()
  return type === NAVIGATOR_TYPE.LEFT || type === NAVIGATOR_TYPE.DRAWER || (type === NAVIGATOR_TYPE.SPLIT && !isPhone())
}
