import { isPhone } from '../../../base/app/device/platform'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import type { DetailsPresentationProps } from '../../details/core/presentation'
import { NO_STYLING } from '../../details/rows/rowProps'
import { DetailsAudioStandard } from '../collections/page/DetailsAudioStandard'
import { PlaylistLandscape } from './PlaylistLandscape'
import { PlaylistPortrait } from './PlaylistPortrait'

/** The page of a playlist, either a viewer's own or one of the operator. */
export function DetailsPlaylistStandard(props: DetailsPresentationProps) {
  if (useCurrentScreenName() === ScreenNames.Playlists_Details) return <DetailsAudioStandard {...props} />
  const Layout = isPhone() ? PlaylistPortrait : PlaylistLandscape
  return <Layout styling={props.styling ?? NO_STYLING} playlistId={props.contentId ?? ''} />
}
