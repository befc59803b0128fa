// Fills the registries: the layout keys that a descriptor can name get their components, content types their adapters.

import { detailRegistry, heroRegistry, playerRegistry } from '../app/registries'
import { registerAdapters } from '../content/adapters/registerAdapters'
import * as layouts from './layouts'

// The order counts: of several keys in one entry of the descriptor, the first registered one is drawn.
export function initRegistries(): void {
  registerAdapters()

  detailRegistry.register('details_miracle', layouts.DetailsMiracle)
  detailRegistry.register('details_top', layouts.DetailsStandard)
  detailRegistry.register('details_sleek', layouts.DetailsStandard)
  detailRegistry.register('details_audio_standard', layouts.DetailsAudioStandard)
  detailRegistry.register('details_playlist_standard', layouts.DetailsPlaylistStandard)
  detailRegistry.register('details_rss_standard', layouts.DetailsRssStandard)
  detailRegistry.register('details_contributor_standard', layouts.DetailsContributorStandard)

  heroRegistry.register('singles', layouts.HeroSingle)
  heroRegistry.register('sliders', layouts.HeroSlider)
  heroRegistry.register('sleeks', layouts.HeroSleek)

  playerRegistry.register('Video Player Standard', layouts.VideoStandard)
  playerRegistry.register('Video Player Sleek', layouts.VideoSleek)
  playerRegistry.register('Video Player Standard PWA', layouts.PwaVideoPlayer)
  playerRegistry.register('Video Player Sleek PWA', layouts.PwaSleek)
  playerRegistry.register('Playlist Player', layouts.VideoStandard)
  playerRegistry.register('Playlist Player PWA', layouts.PwaVideoPlayer)
  playerRegistry.register('Audio', layouts.AudioStandard)
  playerRegistry.register('Feed Standard', layouts.FeedPlayerLandscape)
}
