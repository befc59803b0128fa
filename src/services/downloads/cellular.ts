import { reachability } from '../../base/host/reachability'
import { profileSettingsOf } from './profileSettings'

/** Without `profiles`, the setting of the current profile decides. */
export const isCellularForbidden = (profiles?: readonly string[]): boolean =>
  reachability().type === 'cellular' && !(profiles ?? [undefined]).some(id => profileSettingsOf(id).cellularDownload)
