// Determines which content types the menus need, and which menus have something to show.

import { isTV } from '../../../base/app/device/platform'
import { CONTENT_TYPE_CONFIG, CONTENT_TYPES } from '../../../base/app/items/contentTypes'
import { appStore } from '../../../base/app/stores/appStore'
import { isOwnCategory } from '../../../base/app/stores/catalogueIngest'
import { contentStore, getHydratedBundles } from '../../../base/app/stores/contentStore'
import { deviceStore } from '../../../base/app/stores/deviceStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import type { ContentTypeName } from '../../../base/schemas/contentItem'
import type { MenuEntry } from '../../../base/schemas/descriptor'
import { createVisibilityFilter } from '../visibleItems'
import { isLoadIncomplete } from './loadResults'

type TypeByMenu = ReadonlyMap<string | undefined, ContentTypeName>

// The content type that each menu lists, without recordings, which are loaded with the profile.
const LOADED_TYPES: TypeByMenu = new Map(
  CONTENT_TYPES.filter(type => type !== 'Recordings').map(type => [CONTENT_TYPE_CONFIG[type].listRoute, type]),
)

// The types whose menus may be hidden if the catalogue has no category for them. Before a profile is selected, the menu
// of audiobooks stays.
const TYPES_WITH_CATEGORIES: TypeByMenu = new Map([
  ...[...LOADED_TYPES].filter(([menu]) => menu !== 'Audiobooks'),
  ['TV Guide', 'Channels'],
])

// The types whose menus may be hidden if the profile may see none of their items.
const TYPES_WITH_VISIBLE_ITEMS: TypeByMenu = new Map([
  ...[...LOADED_TYPES].filter(([menu]) => menu !== 'Radio'),
  ['Radios', 'Radios'],
])

// The menus of the descriptor, including hidden ones.
function allMenus(): MenuEntry[] {
  const { originalMenus, application } = appStore.getState()
  return originalMenus.length > 0 ? originalMenus : (application.menus ?? [])
}

/** Whether the viewer has a menu with that name. */
export const checkIfAccessToContent = (menu: string): boolean =>
  (appStore.getState().application.menus ?? []).some(({ name }) => name === menu)

export function typesToLoad(): ContentTypeName[] {
  const types = allMenus().flatMap(({ name }) => LOADED_TYPES.get(name) ?? [])
  return [...new Set(types)].filter(type => type !== 'Games' || !isTV())
}

/** Hides menus for lack of content. Before a profile is selected, any category counts as content. */
export function filterMenus(): void {
  if (!deviceStore.getState().isConnectedToNetwork) return
  const menus = profileStore.getState().currentProfile.id ? filterMenusWithoutContent() : menusWithCategories()
  appStore.setState(({ application }) => ({ application: { ...application, menus } }))
}

export function filterMenusWithoutContent(): MenuEntry[] {
  const isVisible = createVisibilityFilter()
  return menusWhere(menusWithCategories(), TYPES_WITH_VISIBLE_ITEMS, type =>
    getHydratedBundles(type).categories.some(category => !isOwnCategory(category) && category.items.some(isVisible)),
  )
}

function menusWithCategories(): MenuEntry[] {
  const { bundles } = contentStore.getState()
  return menusWhere(
    allMenus(),
    TYPES_WITH_CATEGORIES,
    type => bundles[CONTENT_TYPE_CONFIG[type].bundleKey].categories.length > 0,
  )
}

const menusWhere = (menus: MenuEntry[], typeByMenu: TypeByMenu, hasContent: (type: ContentTypeName) => boolean) =>
  menus.filter(({ name }) => {
    const type = typeByMenu.get(name)
    return !type || isLoadIncomplete(type) || hasContent(type)
  })
