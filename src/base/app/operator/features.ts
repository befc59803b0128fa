import type { AppDescriptor } from '../../schemas/descriptor'
import { appStore, useAppStore } from '../stores/appStore'

export type Feature = 'favorites' | 'watchlist' | 'playlists' | 'downloads'

/** Downloads are enabled unless the operator turns them off; the operator has to turn on the other features. */
export const isFeatureEnabled = (
  feature: Feature,
  { settings }: AppDescriptor = appStore.getState().application,
): boolean => (feature === 'downloads' ? settings?.allow_downloads !== false : settings?.[`allow_${feature}`] === true)

export const useIsFeatureEnabled = (feature: Feature): boolean =>
  useAppStore(({ application }) => isFeatureEnabled(feature, application))
