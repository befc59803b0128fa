import { isTV } from '../../../base/app/device/platform'
import type { Route } from '../../../base/app/routes/routeTree'
import { EvergentIDP } from './EvergentIDP'
import { EvergentLID } from './EvergentLID'

/** The sign-in at an external identity provider. */
export const ProviderLogin = ({ route }: { route: Route }) =>
  isTV() ? <EvergentLID route={route} /> : <EvergentIDP route={route} />
