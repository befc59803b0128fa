import { isTV } from '../../../base/app/device/platform'
import { useBackHandler } from '../../../base/app/routes/backHandler'
import { Navigation } from '../../../base/app/routes/navigation'
import { closeDrawer } from './useDrawerState'

/** While one of these menu entries is active, the back key goes directly to Home. */
const SETTINGS_ROUTES: readonly (string | undefined)[] = [
  'Manual',
  'Wallet',
  'Subscription',
  'Messages',
  'Support',
  'About',
  'Devices',
  'Updates',
  'Disclaimer',
]

/** Except on televisions, the handler exists only while needed: it also captures the browser's back button. */
export function DrawerBackKey({ isOpen, activeMenu }: { isOpen: boolean; activeMenu: string | undefined }) {
  const goesHome = SETTINGS_ROUTES.includes(activeMenu)
  return (isTV() || isOpen || goesHome) && <BackKeyHandler goesHome={goesHome} />
}

function BackKeyHandler({ goesHome }: { goesHome: boolean }) {
  useBackHandler(() => {
    closeDrawer()
    if (goesHome) Navigation.goHome()
    return goesHome
  }, [goesHome])
  return null
}
