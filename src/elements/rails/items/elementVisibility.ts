// Decides which elements of a screen the viewer sees, and in which order.

import { isAndroidTV, isPersonalDevice, isTV } from '../../../base/app/device/platform'
import { profileAgeGroup } from '../../../base/app/items/ageRating'
import { getContentAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { type AdDates, isAdActive, isScheduleActive } from '../../../base/app/items/schedule'
import { isFeatureEnabled } from '../../../base/app/operator/features'
import type { ScreenElement } from '../../../base/schemas/descriptor/elements'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { needsPromotionData } from '../../../services/commerce/promotions'
import { isMixedListType, subItemListParentType } from '../../../services/content/catalogue/contentLists'
import { isContributorDetailScreen } from '../../../services/details/contributorScreens'
import { applyRailAffinity } from '../../../services/profiles/taste/railOrder'
import { isLoadedByPage, isMultirailKey, isSavedListScreen, RailSource, RailTypes } from '../elements'
import { isScheduledRailFocused } from '../frame/scheduledRails'
import { applyRailDeviceFilter } from './deviceRule'
import { PENDING_ENTRIES } from './entries'

type Menus = readonly { name?: string }[]

export type VisibilityContext = {
  screenName: string
  /** App stores review the application with a special account, which sees fewer elements. */
  isReview: boolean
  menus: Menus
  /** Unix seconds. */
  now: number
}

const PROMOTIONS = ['castoolaads', 'messages', 'ads', 'otas', 'searchbars']
const PEOPLE_RAILS = ['Actors Rails', 'Contributors Rails', 'Contributor Cards Rails']
const RAILS_THAT_PLAY = ['player_rails', 'morphing_rails']

/** Checked before the element's data is requested. */
export function isElementAllowed(element: ScreenElement, { isReview, menus, now }: VisibilityContext): boolean {
  const { kind, styling } = element
  if (!isMeantForViewer(element, now)) return false
  if (PROMOTIONS.includes(kind) || PEOPLE_RAILS.includes(styling.type ?? '')) return !isReview
  if (!Object.hasOwn(RailTypes, kind)) return true
  if (!railContentAccess(styling, menus)) return false
  if (RAILS_THAT_PLAY.includes(kind)) return !isReview
  return styling.content?.type !== RailSource.AppsAndroidTV || isAndroidTV()
}

/** Checks the operator's settings of the element for devices, ages and schedules. */
export const isMeantForViewer = (element: ScreenElement, now: number): boolean =>
  applyRailDeviceFilter(element.styling.devices) && !isForOtherAges(element.styling) && isScheduledNow(element, now)

function isForOtherAges({ age_ratings }: RailDescriptor): boolean {
  const group = profileAgeGroup()
  return group !== undefined && age_ratings?.[group] === false
}

/** Whether the viewer may see the content of a rail. */
function railContentAccess({ type, content }: RailDescriptor, menus: Menus): boolean {
  const source = content?.type
  const listType = content?.list?.type
  if (source === RailSource.Favorites && !isFeatureEnabled('favorites')) return false
  if (source === RailSource.Watched && !isFeatureEnabled('watchlist')) return false
  if (source === RailSource.AppsAndroidTV || source === RailSource.ProviderList) return true
  if (type === 'Menu Rails' || type === 'Torlix' || isMixedListType(listType)) return true
  if (source === RailSource.Downloads) return !isTV()
  if (listType === 'Games') return isPersonalDevice()
  const parentType = subItemListParentType(listType ?? '')
  if (!parentType) return menus.some(({ name }) => name === listType)
  return menus.some(({ name = '' }) => hasContentAdapter(name) && getContentAdapter(name).type === parentType)
}

/** On a television, a rail stays beyond the end of its schedule while the viewer is in it. */
function isScheduledNow({ kind, styling }: ScreenElement, now: number): boolean {
  if (kind === 'ads') return isAdActive(styling as AdDates, now)
  if (!Object.hasOwn(RailTypes, kind) && !isMultirailKey(kind)) return true
  return isScheduleActive(styling.scheduler, now) || (isTV() && isScheduledRailFocused(styling))
}

/** Returns a string that changes when an element appears or disappears because of its schedule. */
export const scheduleSignature = (elements: readonly ScreenElement[], now: number): string =>
  elements.map(element => Number(isScheduledNow(element, now))).join('')

export function hasContentToShow({ kind, styling }: ScreenElement, screenName: string): boolean {
  const { data } = styling
  if (needsPromotionData(kind)) return data !== undefined
  if (kind === 'ads') return Boolean((styling as { image_url?: string }).image_url)
  if (kind === 'messages') return Boolean((styling as { translations?: object }).translations)
  if (!isLoadedByPage(kind) || data?.length !== 0 || data === PENDING_ENTRIES) return true
  return isContributorDetailScreen(screenName) || (isSavedListScreen(screenName) && kind !== 'grid_list_rails')
}

export function sortElements(elements: ScreenElement[], screenName: string): ScreenElement[] {
  const comesLast = ({ kind, styling }: ScreenElement) =>
    isSavedListScreen(screenName) && isLoadedByPage(kind) && !styling.data?.length
  return applyRailAffinity([...elements.filter(element => !comesLast(element)), ...elements.filter(comesLast)])
}
