// Writes a unit and its title to the navigation state of their type, from which the player reads them.
import { getContentAdapter } from '../../base/app/items/contentAdapters'
import type { PlaylistUnit } from './hydration'

export function applyUnitToNavState({ type, parent, item }: PlaylistUnit): void {
  getContentAdapter(type).setNavState({ item: parent, ...seasonAndUnitOf(type, parent, item._id) })
}

function seasonAndUnitOf(type: string, parent: PlaylistUnit['parent'], unitId: string) {
  const isUnit = ({ _id }: { _id: string }) => _id === unitId
  if (type === 'Series') {
    const { seasons = [] } = parent
    const seasonCategoryIndex = Math.max(
      0,
      seasons.findIndex(({ episodes }) => episodes?.some(isUnit)),
    )
    const season = seasons[seasonCategoryIndex] ?? null
    return { seasons, season, seasonCategoryIndex, ...subItemsOf(season?.episodes, isUnit) }
  }
  return type === 'Courses' ? subItemsOf(parent.lessons, isUnit) : {}
}

function subItemsOf<Unit extends { _id: string }>(subItems: readonly Unit[] = [], isUnit: (unit: Unit) => boolean) {
  const subItemIndex = Math.max(0, subItems.findIndex(isUnit))
  return { subItems, subItemIndex, subItem: subItems[subItemIndex] ?? null }
}
