import { playerRegistry } from '../../../base/app/registries'
import type { Route } from '../../../base/app/routes/routeTree'

/** The video player's code is loaded separately from the pages that open it. */
export function VideoPlayer(props: { route: Route; type: string }) {
  const PlayerSelector = playerRegistry.get('Video')
  return PlayerSelector && <PlayerSelector {...props} />
}
