import { useMemo } from 'react'
import { isPhone } from '../app/device/platform'
import { Screen, type ScreenProps } from '../focus/Screen'
import { resolveScreenDesign, type ScreenDesign, useAppBackground } from '../styles/branding'
import { usePageColors } from '../styles/pageColors'
import { AppBackground } from './AppBackground'

type Props = ScreenProps & {
  /** Shows what lies under the screen. */
  transparentBG?: boolean
  /** The design of the descriptor's screen, which replaces the application's background. */
  design?: ScreenDesign
}

/** The root of a screen: it takes part in focus as a whole, and stands on the application's background. */
export function ScreenWrapper({ transparentBG, design, children, ...screen }: Props) {
  const own = useMemo(() => resolveScreenDesign(design, isPhone()), [design])
  const ofApp = useAppBackground()
  const background = own ?? ofApp
  const colors = usePageColors(background)
  return (
    <Screen {...screen} style={transparentBG ? screen.style : [colors, screen.style]}>
      {!transparentBG && <AppBackground background={background} isOwn={own !== undefined} />}
      {children}
    </Screen>
  )
}
