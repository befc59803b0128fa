// Holds the focus on a television while a page's content loads.
import { createContext, type ReactNode, useContext, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { isTV } from '../../base/app/device/platform'
import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { getRealHeight, getRealWidth } from '../../base/app/layout/sizes'
import { isTopNavigator } from '../../base/app/routes/navigatorTypes'
import { useIsCovered } from '../../base/app/routes/page'
import { a11yProps } from '../../base/app/testId'
import { FocusGroup } from '../focus/FocusGroup'
import { FocusPressable } from '../focus/FocusPressable'
import { getCurrentFocus, setFocus } from '../focus/focus'
import { MENU_BELOW } from '../focus/focusKeys'
import { ActivityIndicator, View } from '../focus/primitives'
import { ScrollTarget } from '../focus/scrolling/scrollHints'
import './FocusableLoader.css'
import { ON_PAGE_COLOR } from '../styles/pageColors'

const PULL_FOCUS_MS = 150

let activeLoaders = 0

/** False on other devices than televisions. */
export const isFocusableLoaderActive = (): boolean => activeLoaders > 0

const DismissContext = createContext(() => {})

/** Returns a function that hides the spinner of the surrounding loader, but leaves the loader itself. */
export const useFocusableLoaderDismiss = () => useContext(DismissContext)

const LoadingContext = createContext(false)

/** Whether the surrounding loader holds the focus and shows its spinner. */
export const useIsLoaderFocused = () => useContext(LoadingContext)

type Props = { focusKey?: string; menuOffset?: boolean; children?: ReactNode }

export function FocusableLoader({ focusKey = 'loader-focus', menuOffset = false, children }: Props) {
  const [isActive, setActive] = useState(true)
  const [hasSpinner, setSpinner] = useState(true)
  const [isContentShown, setContentShown] = useState(() => !isTV())
  const [dismiss] = useState(() => () => setSpinner(false))
  const [trapsUp] = useState(() => !isTopNavigator())
  const left = useNavigationClearance().left * (menuOffset ? 1 : 0)
  const holdsFocus = isTV() && isActive

  const isCovered = useIsCovered()
  const isLoading = holdsFocus && hasSpinner && !isCovered
  // A layout effect, so that `activeLoaders` is up to date as soon as the loader has rendered.
  useLayoutEffect(() => {
    if (!isLoading) return
    activeLoaders += 1
    return () => {
      activeLoaders -= 1
    }
  }, [isLoading])

  // Requests the focus if the loader didn't get it when it appeared. A page that is in front again may have given it to
  // its content, which ends the loader.
  const pullTimer = useRef<ReturnType<typeof setTimeout>>(undefined)
  const pullFocus = useEffectEvent(() =>
    isContentShown ? setActive(getCurrentFocus() === focusKey) : setFocus(focusKey),
  )
  useLayoutEffect(() => {
    if (!holdsFocus || isCovered) return
    pullTimer.current = setTimeout(pullFocus, PULL_FOCUS_MS)
    return () => clearTimeout(pullTimer.current)
  }, [holdsFocus, isCovered])

  const layer = {
    position: 'absolute',
    top: 0,
    left,
    width: getRealWidth() - left,
    height: getRealHeight(),
    alignItems: 'center',
    justifyContent: 'center',
    // Above the page's content.
    zIndex: 999,
  } as const
  const spinner = <ActivityIndicator color={ON_PAGE_COLOR} />
  const { testID, accessibilityLabel } = a11yProps(['loader', 'focus_target', 'button'])
  const target = (
    <ScrollTarget scrollTarget={0}>
      <FocusPressable
        testID={testID}
        accessibilityLabel={accessibilityLabel}
        className="focus-loader"
        focusOptions={{
          focusKey,
          hasPreferredFocus: true,
          isPlaceholder: true,
          animator,
          nextFocusLeft: 'side-menu',
          nextFocusUp: 'top-menu',
          nextFocusDown: MENU_BELOW,
        }}
        onFocus={() => {
          clearTimeout(pullTimer.current)
          setContentShown(true)
        }}
        // Keeps the loader if it has lost the focus to a page that covers this one.
        onBlur={() => setActive(isCovered)}
        style={fill}
      >
        {(hasSpinner || !children) && spinner}
      </FocusPressable>
    </ScrollTarget>
  )

  if (!children) {
    if (!isActive) return null
    // Fixed, because the parent may be smaller than the window.
    return <View style={{ ...layer, position: 'fixed' }}>{isTV() ? target : spinner}</View>
  }
  return (
    <DismissContext value={dismiss}>
      <LoadingContext value={isLoading}>{isContentShown && children}</LoadingContext>
      {holdsFocus && (
        <FocusGroup style={layer} trapFocusDown trapFocusUp={trapsUp}>
          {target}
        </FocusGroup>
      )}
    </DismissContext>
  )
}

// Exempt from the simpler focus style of slow devices: its border would surround the whole screen.
const animator = { type: 'scale', scale: 1.05, perfExempt: true }
const fill = { width: '100%', height: '100%', alignItems: 'center', justifyContent: 'center' } as const
