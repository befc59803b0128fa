import { findByLanguage } from '../../../base/app/texts/findByLanguage'
import type { MenuEntry } from '../../../base/schemas/descriptor'
import { isMeaningfulTitle } from '../meaningfulTitle'

type Submenu = NonNullable<MenuEntry['submenus']>[number]

export type SubmenuTileData = { id: string; screenKey: string; title: string; image: string }

export const findSubmenuParent = (menus: readonly MenuEntry[] | undefined, screenName: string) =>
  menus?.find(menu => menu.name === screenName && menu.submenus?.length)

const getSubmenuScreenKey = (menuName: string, submenuId: string) => `${menuName}/${submenuId}`

function getSubmenuTitle({ translations, name = '' }: Submenu, language: string): string {
  const title = findByLanguage(translations, language)?.title
  return title && isMeaningfulTitle(title) ? title : name
}

export const getSubmenuTiles = ({ name = '', submenus = [] }: MenuEntry, language: string): SubmenuTileData[] =>
  submenus.map(submenu => {
    const { id = '', image = '' } = submenu
    return { id, image, screenKey: getSubmenuScreenKey(name, id), title: getSubmenuTitle(submenu, language) }
  })
