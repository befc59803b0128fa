// Which elements of a screen this viewer gets to see, and in which order.

import { isAndroidTV, isPersonalDevice, isTV } from '../../app/device/platform'
import { profileAgeGroup } from '../../app/items/ageRating'
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { type AdDates, isAdActive, isScheduleActive } from '../../app/items/schedule'
import { isFeatureEnabled } from '../../app/operator/features'
import { isFetchedPromotion } from '../../commerce/service/promotions'
import { isMixedListType, subItemListParentType } from '../../content/catalogue/contentLists'
import { isContributorDetailScreen } from '../../details/service/contributorScreens'
import { applyRailAffinity } from '../../profiles/service/taste/railOrder'
import { type ElementEntries, type ScreenElement, toScreenElements } from '../../schemas/descriptor/elements'
import type { RailDescriptor } from '../../schemas/descriptor/rail'
import { isScheduledRailFocused } from '../frame/scheduledRails'
import { isFilledRailKey, isMultirailKey, isSavedListScreen, RailSource, RailTypes } from '../railElements'
import { applyRailDeviceFilter } from './deviceRule'
import { PENDING_ENTRIES } from './entries'

type Menus = readonly { name?: string }[]

export type VisibilityContext = {
  screenName: string
  /** The account with which a store reviews the application sees less. */
  isReview: boolean
  menus: Menus
  /** Unix seconds. */
  now: number
}

const PROMOTIONS = ['castoolaads', 'messages', 'ads', 'otas', 'searchbars']
const PEOPLE_RAILS = ['Actors Rails', 'Contributors Rails', 'Contributor Cards Rails']
const RAILS_THAT_PLAY = ['player_rails', 'morphing_rails']

/** What the descriptor alone decides, before anything is asked for. */
export function isElementAllowed(element: ScreenElement, { isReview, menus, now }: VisibilityContext): boolean {
  const { kind, styling } = element
  if (!isMeantForViewer(element, now)) return false
  if (PROMOTIONS.includes(kind) || PEOPLE_RAILS.includes(styling.type ?? '')) return !isReview
  if (!Object.hasOwn(RailTypes, kind)) return true
  if (!railContentAccess(styling, menus)) return false
  if (RAILS_THAT_PLAY.includes(kind)) return !isReview
  return styling.content?.type !== RailSource.AppsAndroidTV || isAndroidTV()
}

/** What the operator has said of the element itself: for which devices it is, for which ages, and when. */
export const isMeantForViewer = (element: ScreenElement, now: number): boolean =>
  applyRailDeviceFilter(element.styling.devices) && !isForOtherAges(element.styling) && isDue(element, now)

function isForOtherAges({ age_ratings }: RailDescriptor): boolean {
  const group = profileAgeGroup()
  return group !== undefined && age_ratings?.[group] === false
}

/** A rail shows only what has a menu, and so belongs to the viewer's subscription. */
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

/** On a television a rail outlasts its end for as long as the viewer is in it. */
function isDue({ kind, styling }: ScreenElement, now: number): boolean {
  if (kind === 'ads') return isAdActive(styling as AdDates, now)
  if (!Object.hasOwn(RailTypes, kind) && !isMultirailKey(kind)) return true
  return isScheduleActive(styling.scheduler, now) || (isTV() && isScheduledRailFocused(styling))
}

/** Another text as soon as the time of an element begins or ends. */
export const scheduleSignature = (elements: ElementEntries, now: number): string =>
  toScreenElements(elements)
    .map(element => Number(isDue(element, now)))
    .join('')

/** Whether an element has something to show, now that its answer is there. */
export function hasContentToShow({ kind, styling }: ScreenElement, screenName: string): boolean {
  const { data } = styling
  if (isFetchedPromotion(kind)) return data !== undefined
  if (kind === 'ads') return Boolean((styling as { image_url?: string }).image_url)
  if (kind === 'messages') return Boolean((styling as { translations?: object }).translations)
  if (!isFilledRailKey(kind) || data?.length !== 0 || data === PENDING_ENTRIES) return true
  return isContributorDetailScreen(screenName) || (isSavedListScreen(screenName) && kind !== 'grid_list_rails')
}

export function sortElements<Element extends ScreenElement>(elements: Element[], screenName: string): Element[] {
  const comesLast = ({ kind, styling }: Element) =>
    isSavedListScreen(screenName) && isFilledRailKey(kind) && !styling.data?.length
  return applyRailAffinity([...elements.filter(element => !comesLast(element)), ...elements.filter(comesLast)])
}
