// Holds the focus of a television for a screen whose content is still loading. The content is drawn once the loader has
// the focus, behind it, and takes the focus over as soon as it can.
import { createContext, type ReactNode, useContext, useLayoutEffect, useRef, useState } from 'react'
import { isTV } from '../app/device/platform'
import { useNavigationClearance } from '../app/layout/navigationClearance'
import { getRealHeight, getRealWidth } from '../app/layout/sizes'
import { isTopNavigator } from '../app/routes/navigatorTypes'
import { useIsCovered } from '../app/routes/page'
import { a11yProps } from '../app/testId'
import { FocusGroup } from '../focus/FocusGroup'
import { FocusPressable } from '../focus/FocusPressable'
import { setFocus } from '../focus/focus'
import { MENU_BELOW } from '../focus/focusKeys'
import { ActivityIndicator, View } from '../focus/primitives'
import { ScrollTarget } from '../focus/scrolling/scrollHints'
import './FocusableLoader.css'
import { ON_PAGE_COLOR } from '../styles/pageColors'

const PULL_FOCUS_MS = 150

let activeLoaders = 0

/** Whether some screen of a television is still being loaded. */
export const isFocusableLoaderActive = (): boolean => activeLoaders > 0

const DismissContext = createContext(() => {})

/** Stops the spinner of the loader around the caller, which has found nothing to show. The loader keeps the focus. */
export const useFocusableLoaderDismiss = () => useContext(DismissContext)

const LoadingContext = createContext(false)

/** Whether the loader around the caller still holds the focus for it. It doesn't once the viewer has gone to the menu. */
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

  // Counted before the content's own effects can ask.
  const isCovered = useIsCovered()
  const isLoading = holdsFocus && hasSpinner && !isCovered
  useLayoutEffect(() => {
    if (!isLoading) return
    activeLoaders += 1
    return () => {
      activeLoaders -= 1
    }
  }, [isLoading])

  // Once it has had the focus, the loader must not take it back from the content.
  const pull = useRef<ReturnType<typeof setTimeout>>(undefined)
  useLayoutEffect(() => {
    if (!holdsFocus) return
    pull.current = setTimeout(() => setFocus(focusKey), PULL_FOCUS_MS)
    return () => clearTimeout(pull.current)
  }, [holdsFocus, focusKey])

  const layer = {
    position: 'absolute',
    top: 0,
    left,
    width: getRealWidth() - left,
    height: getRealHeight(),
    alignItems: 'center',
    justifyContent: 'center',
    // Over everything in the page, under dialogs and toasts.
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
          clearTimeout(pull.current)
          setContentShown(true)
        }}
        // A page that comes back goes on loading.
        onBlur={() => setActive(isCovered)}
        style={fill}
      >
        {(hasSpinner || !children) && spinner}
      </FocusPressable>
    </ScrollTarget>
  )

  if (!children) {
    if (!isActive) return null
    // Where it stands in a row, it still fills the window.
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

// The spinner grows on slow devices too: a border would run around the whole screen.
const animator = { type: 'scale', scale: 1.05, perfExempt: true }
const fill = { width: '100%', height: '100%', alignItems: 'center', justifyContent: 'center' } as const
