import { useMemo } from 'react'
import { ScreenNames as S } from '../../app/routes/screenNames'
import { useAppStore } from '../../app/stores/appStore'
import type { AppDescriptor } from '../../schemas/descriptor'

const SCREENS_WITH_MENUS: readonly (string | undefined)[] = [
  S.Home,
  S.Movies,
  S.Series,
  S.Channels,
  S.Shorts,
  S.Verticals,
  S.Courses,
  S.Radio,
  S.Podcasts,
  S.Music,
  S.Playlists,
  S.Games,
  S.Cams,
  S.Categories,
  S.Recordings,
  S.Feeds,
  S.Audiobooks,
  S.Education,
]

type MenuStyling = { components?: { button?: { _id?: string } } }

/** The look of the first category menu that the operator has: the library's pills take it over. */
export const resolveLibraryMenuStyling = (screens: AppDescriptor['screens'] = []): MenuStyling | undefined =>
  screens
    .filter(screen => SCREENS_WITH_MENUS.includes(screen.type))
    .flatMap(({ header, content }) => [...(header ?? []), ...(content ?? [])])
    .flatMap(entry => (entry && 'menus' in entry ? [entry.menus as MenuStyling] : []))[0]

export function usePillStyleId(): string | undefined {
  const screens = useAppStore(state => state.application.screens)
  return useMemo(() => resolveLibraryMenuStyling(screens)?.components?.button?._id, [screens])
}
