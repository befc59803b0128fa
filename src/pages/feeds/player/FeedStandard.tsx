import type { Route } from '../../../base/app/routes/routeTree'
import { AudioPlayerScreen } from '../../audio/screen/AudioPlayerScreen'
import { FeedPlayerPortrait } from './FeedPlayerPortrait'

/** The player of a feed's episodes. */
export const FeedStandard = ({ route }: { route: Route }) => (
  <AudioPlayerScreen route={route} type="Feed" phoneLayout={FeedPlayerPortrait} />
)
