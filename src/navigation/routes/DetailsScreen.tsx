// The pages of single titles. Their layouts bring their own background, so the descriptor's design doesn't count here.
import type { Route } from '../../app/routes/routeTree'
import { ScreenNames as S } from '../../app/routes/screenNames'
import { DescriptorPage, useDescriptorScreen } from './DescriptorPage'

/** The type of the descriptor's screen for each route. */
export const DETAILS_SCREENS: Readonly<Record<string, string>> = {
  [S.Course]: 'Course Details',
  [S.Movie]: 'Movie Details',
  [S.Short]: 'Short Details',
  [S.Seasons]: 'Seasons',
  [S.Podcast]: 'Podcast Details',
  [S.Podcast_Episode]: 'Podcast Episode',
  [S.Album]: 'Music Details',
  [S.Playlists_Details]: 'Playlists Details',
  [S.Program]: 'Program Details',
  [S.Recording]: 'Recording Details',
  [S.Audiobook]: 'Audiobook Details',
  [S.Feed]: 'Feed Details',
}

export function DetailsScreen({ route }: { route: Route }) {
  const screen = useDescriptorScreen(DETAILS_SCREENS[route.name])
  return <DescriptorPage route={route} screen={screen} type={route.name} />
}
