// Defines the library's sections, the content types in each, and their items.

import { isPhone } from '../../base/app/device/platform'
import { findContentAdapter, hasContentAdapter } from '../../base/app/items/contentAdapters'
import { CONTENT_TYPE_CONFIG, contentTypesByPriority } from '../../base/app/items/contentTypes'
import { isFeatureEnabled } from '../../base/app/operator/features'
import { appStore } from '../../base/app/stores/appStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { getTranslation } from '../../base/app/texts/texts'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { ScreenElement } from '../../base/schemas/descriptor/elements'
import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import { ON_PAGE_COLOR } from '../../kit/styles/pageColors'
import { checkIfAccessToContent } from '../../services/content/catalogue/menus'
import {
  getFavoritesForRails,
  getWatchlistForRails,
  isMobileOnlyContentType,
} from '../../services/content/catalogue/profileLists'
import { createVisibilityFilter } from '../../services/content/visibleItems'
import { isMenuBackedSectionAllowed } from '../../services/menus/availability'

export type Section = 'all' | 'favorites' | 'watchlist' | 'downloads' | 'recordings' | 'playlists' | 'searches'
export type SectionGroup = { section: Section; elements: readonly ScreenElement[] }
export type GridType = 'Rectangle' | 'Square' | 'Widescreen'
export type LibraryType = { type: string; gridType: GridType }

const PLAYLIST_KINDS = ['audio', 'video']

/** The list pages of content types, without recordings and the operator's playlists. */
const LIBRARY_CONTENT_TYPES: readonly string[] = contentTypesByPriority(
  'Series',
  'Movies',
  'Channels',
  'Albums',
  'Podcasts',
  'RSSFeeds',
  'Courses',
  'Shorts',
  'Cams',
  'Radios',
  'Games',
  'Audiobooks',
)
  .filter(type => type !== 'Playlists' && type !== 'Recordings')
  .map(type => CONTENT_TYPE_CONFIG[type].listRoute)

const IS_AVAILABLE: Record<Section, () => boolean> = {
  all: () => true,
  favorites: () => isFeatureEnabled('favorites'),
  watchlist: () => isFeatureEnabled('watchlist'),
  downloads: () => isMenuBackedSectionAllowed('Downloads'),
  recordings: () => isMenuBackedSectionAllowed('Recordings'),
  playlists: () => isFeatureEnabled('playlists'),
  searches: () => isMenuBackedSectionAllowed('Search'),
}

export const getAvailableSections = (): Section[] =>
  (Object.keys(IS_AVAILABLE) as Section[]).filter(section => IS_AVAILABLE[section]())

const knownTypes = () =>
  LIBRARY_CONTENT_TYPES.filter(type => hasContentAdapter(type) && (isPhone() || !isMobileOnlyContentType(type)))

/** The sections that are shown as rails, with one rail for each content type. */
export const getLibrarySectionGroups = (): SectionGroup[] =>
  (['favorites', 'watchlist', 'downloads', 'recordings'] as const)
    .filter(section => IS_AVAILABLE[section]())
    .map(section => ({
      section,
      elements: (section === 'recordings' ? ['Recordings'] : knownTypes()).map(type => ({
        kind: `${getGridTypeForContentType(type).toLowerCase()}_rails`,
        styling: buildLibraryRailStyling(section, type),
      })),
    }))

function getGridTypeForContentType(type: string): GridType {
  if (type === 'Feeds') return 'Square'
  const shape = findContentAdapter(type)?.uiConfig.mixedTileShape
  if (shape === 'Round') return 'Square'
  return shape === 'Rectangle' || shape === 'Square' ? shape : 'Widescreen'
}

/** The content types or playlist kinds between which the page of a section can switch. */
export function getLibraryTypes(section: Section): LibraryType[] {
  if (section === 'searches' || !IS_AVAILABLE[section]()) return []
  if (section === 'playlists') return PLAYLIST_KINDS.map(type => ({ type, gridType: 'Widescreen' }))
  const types = section === 'recordings' ? ['Recordings'] : knownTypes().filter(checkIfAccessToContent)
  return types
    .filter(type => section !== 'downloads' || !findContentAdapter(type)?.uiConfig.isLiveStream)
    .map(type => ({ type, gridType: getGridTypeForContentType(type) }))
}

const NO_ITEMS: ContentItem[] = []

/** The items that the profile may see. Empty for downloads, playlists and searches. */
export const getLibraryItems = (section: Section, type: string): ContentItem[] =>
  listedItems(section, type).filter(createVisibilityFilter())

function listedItems(section: Section, type: string): ContentItem[] {
  if (section === 'favorites') return getFavoritesForRails(type)
  if (section === 'watchlist') return getWatchlistForRails(type)
  if (section !== 'recordings') return NO_ITEMS
  return (profileStore.getState().currentProfile.recordings ?? NO_ITEMS) as ContentItem[]
}

export function getLibraryEmptyKey(section: Section, type: string): string {
  if (section === 'recordings' || section === 'searches') return `no_${section}`
  const adapter = findContentAdapter(type)
  if (!adapter) return 'no_content'
  if (section === 'favorites') return adapter.favoriteEmptyKey
  return section === 'downloads' ? adapter.downloadsEmptyKey : adapter.watchlistEmptyKey
}

const SOURCES: Partial<Record<Section, NonNullable<RailDescriptor['content']>['type']>> = {
  favorites: 'Favorites',
  watchlist: 'Watched',
  downloads: 'Downloads',
  recordings: 'Recordings',
}

export function buildLibraryRailStyling(section: Section, type: string): RailDescriptor {
  const title = [{ language: appStore.getState().selectedLanguage, title: getTranslation(type) }]
  return {
    // `useLibraryRails` finds the rails of a section by this id.
    _id: `${section}-${type}`,
    type: `${getGridTypeForContentType(type)} Rails`,
    content: {
      type: SOURCES[section],
      list: { type, enable_overview: false, show_title: true, title },
      capped: false,
      play_directly: false,
    },
    texts: {
      title_color: ON_PAGE_COLOR,
      title_bold: true,
      show_title: true,
      subtext_color: ON_PAGE_COLOR,
      subtext_bold: false,
      // Recordings need further texts, because their title is the channel's name.
      show_subtext: section === 'recordings',
      show_subsubtext: section === 'recordings',
      show_progress: section !== 'favorites' && type !== 'Radio',
      placement_text: 'Below',
    },
    placement: {
      background_color: '',
      title_color: ON_PAGE_COLOR,
      title_bold: true,
      margin_top: 0,
      margin_left: 0,
      margin_right: 0,
      margin_bottom: 0,
      padding: 0,
    },
    components: { button: { _id: '' }, button_2nd: { _id: '' } },
    override: {},
  } as RailDescriptor
}
