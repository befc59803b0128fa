// Whether what is shown has grown old.
import { nowInSeconds } from '../../app/minuteClock'
import { contentStore } from '../../app/stores/contentStore'
import { isGuideOld } from '../../content/guide/epgBundles'

const CATALOGUE_SECONDS = 86_400

export const isCatalogueOld = (): boolean =>
  contentStore.getState().dataLoadedTimestamp + CATALOGUE_SECONDS < nowInSeconds()

export const isRenewalDue = (): boolean => isGuideOld() || isCatalogueOld()
