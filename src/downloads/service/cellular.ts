// Whether a download is allowed over mobile data, which it may use up.
import { reachability } from '../../host/reachability'
import { profileSettingsOf } from './profileSettings'

/** `profiles` are those that have requested the download. By default, the current profile counts. */
export const isCellularForbidden = (profiles?: readonly string[]): boolean =>
  reachability().type === 'cellular' && !(profiles ?? [undefined]).some(id => profileSettingsOf(id).cellularDownload)
