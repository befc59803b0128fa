import type { AppState } from '../../../../base/app/stores/appStore'
import { heroHasDetailsKey } from '../../../../base/schemas/descriptor/detailsKeys'

const PODCAST_EPISODE_SCREEN_TYPE = 'Podcast Episode'

/** Whether the descriptor has a screen for podcast episodes. Otherwise they have no details page. */
export const hasPodcastEpisodeScreen = (screens: AppState['application']['screens']): boolean =>
  screens?.find(screen => screen.type === PODCAST_EPISODE_SCREEN_TYPE)?.hero?.some(heroHasDetailsKey) ?? false
