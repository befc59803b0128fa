// Whether a profile allows downloads over mobile data, of which they can use up a lot.
import { profileStore } from '../../app/stores/profileStore'
import { reachability } from '../../host/reachability'

export const isCellularForbidden = (): boolean =>
  reachability().type === 'cellular' && profileStore.getState().currentProfile.cellularDownload !== true
