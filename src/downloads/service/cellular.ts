// Downloads can use up a lot of a viewer's mobile data, so each profile has to allow them there.
import { profileStore } from '../../app/stores/profileStore'
import { reachability } from '../../host/reachability'

export const isCellularForbidden = (): boolean =>
  reachability().type === 'cellular' && profileStore.getState().currentProfile.cellularDownload !== true
