import type { AppState } from '../../../../base/app/stores/appStore'
import { heroHasDetailsKey } from '../../../../base/schemas/descriptor/detailsKeys'

const PODCAST_EPISODE_SCREEN_TYPE = 'Podcast Episode'

/** Whether the descriptor defines a details page for podcast episodes. */
export const hasPodcastEpisodeScreen = (screens: AppState['application']['screens']): boolean =>
  screens?.find(screen => screen.type === PODCAST_EPISODE_SCREEN_TYPE)?.hero?.some(heroHasDetailsKey) ?? false
