import { isTV } from '../../app/device/platform'
import { useBackHandler } from '../../app/routes/backHandler'
import { Navigation } from '../../app/routes/navigation'
import { closeDrawer } from './useDrawerState'

/** The account's pages: from these the back key leads straight Home. */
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

/** Off the television it listens only while it has something to do: the browser's back button is held for whoever listens. */
export function DrawerBackKey({ isOpen, activeMenu }: { isOpen: boolean; activeMenu: string | undefined }) {
  const leadsHome = SETTINGS_ROUTES.includes(activeMenu)
  return (isTV() || isOpen || leadsHome) && <Listener leadsHome={leadsHome} />
}

function Listener({ leadsHome }: { leadsHome: boolean }) {
  useBackHandler(() => {
    closeDrawer()
    if (leadsHome) Navigation.goHome()
    return leadsHome
  }, [leadsHome])
  return null
}
