// Registers the adapters of all content types, and the components that other layers find by a key.

import { detailRegistry, heroRegistry, modalRegistry, playerRegistry, screenPartRegistry } from '../base/app/registries'
import { getSingleHeroExpandedHeight } from '../elements/hero/carousel/singleHeroSizes'
import { registerHeroPresentation } from '../elements/hero/presentations'
import { DetailSelector } from '../pages/details/core/DetailSelector'
import { registerAdapters } from '../services/content/adapters/registerAdapters'
import * as layouts from './layouts'

/**
 * The sequence matters: if an entry of the descriptor has several keys, the layout that was registered first is used.
 */
export function initRegistries(): void {
  registerAdapters()

  screenPartRegistry.register('DetailSelector', DetailSelector)
  screenPartRegistry.register('AudioPlayerScreen', layouts.AudioPlayerScreen)
  screenPartRegistry.register('FeedStandard', layouts.FeedStandard)
  screenPartRegistry.register('ProgramModal', layouts.ProgramModal)
  screenPartRegistry.register('UpdateOffer', layouts.UpdateOffer)
  screenPartRegistry.register('Reload', layouts.Reload)
  screenPartRegistry.register('UdpLoginRequest', layouts.UdpLoginRequest)
  modalRegistry.register('wispel_qr', layouts.WispelQRModal)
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
  registerHeroPresentation('singles', { intrinsicHeight: getSingleHeroExpandedHeight })

  playerRegistry.register('Video', layouts.PlayerSelector)
  playerRegistry.register('Audio', layouts.AudioStandard)
  playerRegistry.register('Feed Standard', layouts.AudioStandard)
}
