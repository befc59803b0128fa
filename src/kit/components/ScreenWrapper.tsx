import { useMemo } from 'react'
import { isPhone } from '../../base/app/device/platform'
import { Screen, type ScreenProps } from '../focus/Screen'
import { resolveScreenDesign, type ScreenDesign, useAppBackground } from '../styles/branding'
import { usePageColors } from '../styles/pageColors'
import { AppBackground } from './AppBackground'

type Props = ScreenProps & {
  /** The page has no background, so the page below it is visible. */
  transparentBG?: boolean
  /** The design of the descriptor's screen, which replaces the application's background. */
  design?: ScreenDesign
}

/** The root element of a page: a container for the focus, on the background of its screen or of the application. */
export function ScreenWrapper({ transparentBG, design, children, ...screen }: Props) {
  const screenBackground = useMemo(() => resolveScreenDesign(design, isPhone()), [design])
  const appBackground = useAppBackground()
  const background = screenBackground ?? appBackground
  const colors = usePageColors(background)
  return (
    <Screen {...screen} style={transparentBG ? screen.style : [colors, screen.style]}>
      {!transparentBG && <AppBackground background={background} isScreenBackground={screenBackground !== undefined} />}
      {children}
    </Screen>
  )
}
