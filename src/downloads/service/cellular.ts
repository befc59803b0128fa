// Whether a profile allows downloads over mobile data, of which they can use up a lot.
import { reachability } from '../../host/reachability'
import { settingsOf } from './profileSettings'

/** `profiles`: those that want a download. Absent: the chosen one. */
export const isCellularForbidden = (profiles?: readonly string[]): boolean =>
  reachability().type === 'cellular' && !(profiles ?? [undefined]).some(id => settingsOf(id).cellularDownload)
