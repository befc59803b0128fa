import type { AppState } from '../../../app/stores/appStore'
import { heroHasDetailsKey } from '../../../schemas/descriptor/detailsKeys'

const PODCAST_EPISODE_SCREEN_TYPE = 'Podcast Episode'

/** Without it, an episode has no page of its own. */
export const hasPodcastEpisodeScreen = (screens: AppState['application']['screens']): boolean =>
  screens?.find(screen => screen.type === PODCAST_EPISODE_SCREEN_TYPE)?.hero?.some(heroHasDetailsKey) ?? false
