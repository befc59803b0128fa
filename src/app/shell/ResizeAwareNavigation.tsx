import { useRef } from 'react'
import { useTabletOrientationDriver } from '../../focus/useTabletOrientationDriver'
import { NavigationRoot } from '../../navigation/NavigationRoot'
import { Navigation } from '../navigation'
import { isPWA, isPWATablet } from '../platform'
import { useWindowDimensions } from '../windowDimensions'

// Builds navigation anew when a browser window has got another size, but never under a player, and when a tester has
// changed the descriptor.
export function ResizeAwareNavigation({ bundleUpdateTS }: { bundleUpdateTS: number }) {
  useTabletOrientationDriver()
  const { resizeCount } = useWindowDimensions()
  const answeredResizes = useRef(resizeCount)
  if (!Navigation.getCurrentRoute()?.name.endsWith('_Player')) answeredResizes.current = resizeCount

  const key = isPWA() || isPWATablet() ? bundleUpdateTS : `${bundleUpdateTS}_${answeredResizes.current}`
  return <NavigationRoot key={key} />
}
