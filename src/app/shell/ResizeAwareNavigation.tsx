import { useRef, useSyncExternalStore } from 'react'
import { NavigationRoot } from '../../navigation/NavigationRoot'
import { isPWA, isPWATablet } from '../device/platform'
import { useTabletOrientationDriver } from '../layout/useTabletOrientationDriver'
import { useWindowDimensions } from '../layout/windowDimensions'
import { Navigation } from '../routes/navigation'
import { useNotificationIntent } from '../routes/notificationIntents'
import { PLAYER_ROUTES } from '../routes/routeNames'

const players: readonly (string | undefined)[] = PLAYER_ROUTES
const isPlayerInFront = () => players.includes(Navigation.getCurrentRoute()?.name)

// Builds navigation anew when a browser window has got another size, but never under a player, and when a tester has
// changed the descriptor.
export function ResizeAwareNavigation({ bundleUpdateTS }: { bundleUpdateTS: number }) {
  useTabletOrientationDriver()
  useNotificationIntent()
  const { resizeCount } = useWindowDimensions()
  const answeredResizes = useRef(resizeCount)
  if (!useSyncExternalStore(Navigation.subscribe, isPlayerInFront)) answeredResizes.current = resizeCount

  const key = isPWA() || isPWATablet() ? bundleUpdateTS : `${bundleUpdateTS}_${answeredResizes.current}`
  return <NavigationRoot key={key} />
}
