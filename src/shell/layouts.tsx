// Components whose code is loaded separately, such as the layouts of details pages, heroes and players.

import { lazyComponent } from '../base/app/lazyCode/lazyComponent'
import { heroByOrientation } from '../elements/hero/heroByOrientation'

export const DetailsMiracle = lazyComponent(() => import('../pages/details/miracle/DetailsMiracle'), 'DetailsMiracle')
export const DetailsStandard = lazyComponent(
  () => import('../pages/details/standard/DetailsStandard'),
  'DetailsStandard',
)
export const Reload = lazyComponent(() => import('../pages/account/refresh/Reload'), 'Reload')
export const UdpLoginRequest = lazyComponent(
  () => import('../pages/account/connect/UdpLoginRequest'),
  'UdpLoginRequest',
)
export const ProgramModal = lazyComponent(() => import('../pages/details/program/ProgramModal'), 'ProgramModal')
export const DetailsAudioStandard = lazyComponent(
  () => import('../pages/audio/collections/page/DetailsAudioStandard'),
  'DetailsAudioStandard',
)
export const DetailsPlaylistStandard = lazyComponent(
  () => import('../pages/audio/playlistPage/DetailsPlaylistStandard'),
  'DetailsPlaylistStandard',
)
export const DetailsRssStandard = lazyComponent(() => import('../pages/feeds/DetailsRssStandard'), 'DetailsRssStandard')
export const DetailsContributorStandard = lazyComponent(
  () => import('../pages/details/people/DetailsContributorStandard'),
  'DetailsContributorStandard',
)

const sliders = () => import('../elements/hero/slider/HeroSlider')
const portraits = () => import('../elements/hero/portrait/PortraitHeroes')
export const HeroSingle = heroByOrientation(
  lazyComponent(() => import('../elements/hero/carousel/HeroSingle'), 'HeroSingle'),
  lazyComponent(portraits, 'HeroSinglePortrait'),
)
export const HeroSlider = heroByOrientation(
  lazyComponent(sliders, 'HeroSlider'),
  lazyComponent(portraits, 'HeroSliderPortrait'),
)
export const HeroSleek = heroByOrientation(
  lazyComponent(sliders, 'HeroSleek'),
  lazyComponent(portraits, 'HeroSleekPortrait'),
)

export const PlayerSelector = lazyComponent(() => import('../pages/player/PlayerSelector'), 'PlayerSelector')
export const AudioStandard = lazyComponent(() => import('../pages/audio/landscape/AudioStandard'), 'AudioStandard')
export const AudioPlayerScreen = lazyComponent(() => {
  // Loads the wide layout at the same time.
  AudioStandard.preload()
  return import('../pages/audio/screen/AudioPlayerScreen')
}, 'AudioPlayerScreen')
export const FeedStandard = lazyComponent(() => {
  AudioStandard.preload()
  return import('../pages/feeds/player/FeedStandard')
}, 'FeedStandard')

export const WispelQRModal = lazyComponent(() => import('../kit/modals/WispelQRModal'), 'WispelQRModal')
export const UpdateOffer = lazyComponent(() => import('./navigation/updates/UpdateOffer'), 'UpdateOffer')
/** For debug builds. */
export const DebugTools = lazyComponent(() => import('../pages/diagnostics/DebugTools'), 'DebugTools')
