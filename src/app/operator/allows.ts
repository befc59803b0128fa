// What the operator lets viewers keep. Every place that shows one of these, or changes it, asks here.
import type { AppDescriptor } from '../../schemas/descriptor'
import { appStore, useAppStore } from '../stores/appStore'

export type Kept = 'favorites' | 'watchlist' | 'playlists' | 'downloads'

/** Downloads are there until they are switched off, the others once they are switched on. */
export const allows = (kept: Kept, { settings }: AppDescriptor = appStore.getState().application): boolean =>
  kept === 'downloads' ? settings?.allow_downloads !== false : settings?.[`allow_${kept}`] === true

export const useAllows = (kept: Kept): boolean => useAppStore(({ application }) => allows(kept, application))
