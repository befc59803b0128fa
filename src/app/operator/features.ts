// What the operator lets viewers keep. Every place that shows one of these, or changes it, asks here.
import type { AppDescriptor } from '../../schemas/descriptor'
import { appStore, useAppStore } from '../stores/appStore'

export type Feature = 'favorites' | 'watchlist' | 'playlists' | 'downloads'

/** Downloads are there until they are switched off, the others once they are switched on. */
export const isFeatureEnabled = (
  kept: Feature,
  { settings }: AppDescriptor = appStore.getState().application,
): boolean => (kept === 'downloads' ? settings?.allow_downloads !== false : settings?.[`allow_${kept}`] === true)

export const useIsFeatureEnabled = (kept: Feature): boolean =>
  useAppStore(({ application }) => isFeatureEnabled(kept, application))
