// The details pages, which don't use the `design` of the descriptor's screen.
import { CONTENT_TYPE_CONFIG } from '../../../base/app/items/contentTypes'
import type { Route } from '../../../base/app/routes/routeTree'
import { ScreenNames as S } from '../../../base/app/routes/screenNames'
import { DescriptorPage, useDescriptorScreen } from './DescriptorPage'

/** The type of the descriptor's screen for each route. */
export const DETAILS_SCREENS: Readonly<Record<string, string>> = {
  ...Object.fromEntries(
    Object.values(CONTENT_TYPE_CONFIG).flatMap(({ detailsRoute, detailsScreen }) =>
      detailsScreen ? [[detailsRoute, detailsScreen]] : [],
    ),
  ),
  [S.Podcast_Episode]: 'Podcast Episode',
}

export function DetailsScreen({ route }: { route: Route }) {
  const screenType = DETAILS_SCREENS[route.name]!
  const screen = useDescriptorScreen(screenType)
  return <DescriptorPage route={route} screen={screen} screenType={screenType} type={route.name} />
}
