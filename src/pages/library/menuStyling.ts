import { useMemo } from 'react'
import { LIST_ROUTES } from '../../base/app/routes/contentRoutes'
import { ScreenNames as S } from '../../base/app/routes/screenNames'
import { useAppStore } from '../../base/app/stores/appStore'
import type { AppDescriptor } from '../../base/schemas/descriptor'
import { findStyling } from '../../base/schemas/descriptor/elements'

const SCREENS_WITH_MENUS: readonly (string | undefined)[] = [...LIST_ROUTES, S.Home, S.Categories, S.Education]

type MenuStyling = { components?: { button?: { _id?: string } } }

/** The styling of a category menu, for the library's pills. */
export const resolveLibraryMenuStyling = (screens: AppDescriptor['screens'] = []): MenuStyling | undefined =>
  screens
    .filter(screen => SCREENS_WITH_MENUS.includes(screen.type))
    .flatMap(({ header, content }) => [...(header ?? []).map(({ menus }) => menus), findStyling(content, 'menus')])
    .find(Boolean)

export function usePillStyleId(): string | undefined {
  const screens = useAppStore(state => state.application.screens)
  return useMemo(() => resolveLibraryMenuStyling(screens)?.components?.button?._id, [screens])
}
