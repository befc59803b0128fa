import { useMemo } from 'react'
import { isPhone } from '../../base/app/device/platform'
import { Screen, type ScreenProps } from '../focus/Screen'
import { resolveScreenDesign, type ScreenDesign, useAppBackground } from '../styles/branding'
import { usePageColors } from '../styles/pageColors'
import { AppBackground } from './AppBackground'

type Props = ScreenProps & {
  transparentBG?: boolean
  /** The design of the descriptor's screen. Its background, if any, replaces the application's. */
  design?: ScreenDesign
}

/** The root element of a page. */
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
