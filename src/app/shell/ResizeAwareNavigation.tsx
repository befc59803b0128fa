import { useRef, useSyncExternalStore } from 'react'
import { NavigationRoot } from '../../navigation/NavigationRoot'
import { Navigation } from '../navigation'
import { useNotificationIntent } from '../notificationIntents'
import { isPWA, isPWATablet } from '../platform'
import { PLAYER_ROUTES } from '../routeNames'
import { useTabletOrientationDriver } from '../useTabletOrientationDriver'
import { useWindowDimensions } from '../windowDimensions'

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
