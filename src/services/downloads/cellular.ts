// Whether a download is allowed over mobile data, which it may use up.
import { reachability } from '../../base/host/reachability'
import { profileSettingsOf } from './profileSettings'

/**
 * Whether the device uses mobile data, and none of the `profiles` that have requested the download allows that. By
 * default, only the current profile is asked.
 */
export const isCellularForbidden = (profiles?: readonly string[]): boolean =>
  reachability().type === 'cellular' && !(profiles ?? [undefined]).some(id => profileSettingsOf(id).cellularDownload)
