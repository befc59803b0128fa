// Places toasts: in landscape in the upper right corner, in portrait above the lower menu and the keyboard.
import { useSyncExternalStore } from 'react'
import { Event } from '../../../base/app/event'
import { useKeyboardHeight, useSafeAreaInsets } from '../../../base/app/layout/insets'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useOrientation } from '../../../base/app/layout/windowDimensions'
import { getCurrentScreenNameByRef } from '../../../base/app/routes/currentScreen'
import { HIDDEN_ROUTES } from '../../../base/app/routes/hiddenRoutes'
import { useUiStore } from '../../../base/app/stores/uiStore'
import type { StyleRecord } from '../../focus/primitives'

/** `slideSign`: the toast slides in from above (-1) or from below (1). */
type ToastPlacement = { wrapper: StyleRecord; slideSign: -1 | 1 }

type OccupiedSpace = { bottomBand: number; insets: { top: number }; keyboardHeight?: number }

export function getToastPlacement(
  orientation: 'landscape' | 'portrait',
  { bottomBand, insets, keyboardHeight = 0 }: OccupiedSpace,
): ToastPlacement {
  const base = { position: 'absolute', zIndex: 99999 } as const
  if (orientation === 'landscape') {
    return { wrapper: { ...base, top: insets.top + s(40), right: s(40), alignItems: 'flex-end' }, slideSign: -1 }
  }
  const bottom = Math.max(bottomBand, keyboardHeight) + s(20)
  return { wrapper: { ...base, left: 0, right: 0, bottom, alignItems: 'center' }, slideSign: 1 }
}

const onRouteChange = (listener: () => void) => Event.subscribe('routeChange', listener)

export function useToastPlacement(): ToastPlacement & { route: string } {
  const route = useSyncExternalStore(onRouteChange, getCurrentScreenNameByRef)
  const orientation = useOrientation()
  const insets = useSafeAreaInsets()
  const keyboardHeight = useKeyboardHeight()
  const clearance = useNavigationClearance()
  const isMenuHidden = useUiStore(state => state.hideNavbar) || HIDDEN_ROUTES.includes(route)
  const bottomBand = isMenuHidden ? insets.bottom : clearance.bottom
  return { ...getToastPlacement(orientation, { bottomBand, insets, keyboardHeight }), route }
}
