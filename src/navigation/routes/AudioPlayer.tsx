import { screenPartRegistry } from '../../app/registries'
import type { Route } from '../../app/routes/routeTree'

/** The audio player's code is loaded apart from the pages that lead to it. */
export function AudioPlayer(props: { route: Route; type: string }) {
  const AudioPlayerScreen = screenPartRegistry.get('AudioPlayerScreen')
  return AudioPlayerScreen && <AudioPlayerScreen {...props} />
}
