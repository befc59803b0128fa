import { useMemo } from 'react'
import { isPhone } from '../app/device/platform'
import { Screen, type ScreenProps } from '../focus/Screen'
import { resolveScreenDesign, type ScreenDesign } from '../styles/branding'
import { AppBackground } from './AppBackground'

type Props = ScreenProps & {
  /** Shows what lies under the screen. */
  transparentBG?: boolean
  /** The design of the descriptor's screen, which replaces the application's background. */
  design?: ScreenDesign
}

/** The root of a screen: it takes part in focus as a whole, and stands on the application's background. */
export function ScreenWrapper({ transparentBG, design, children, ...screen }: Props) {
  const override = useMemo(() => resolveScreenDesign(design, isPhone()), [design])
  return (
    <Screen {...screen}>
      {!transparentBG && <AppBackground override={override} />}
      {children}
    </Screen>
  )
}
