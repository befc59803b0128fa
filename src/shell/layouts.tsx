// Lazy components of the details, hero and player layouts, and those that lower layers get from a registry. Every
// `import()` of one of them is in this file.

import { lazyComponent } from '../app/lazyCode/lazyComponent'
import { heroByOrientation } from '../hero/heroByOrientation'

export const DetailsMiracle = lazyComponent(() => import('../details/miracle/DetailsMiracle'), 'DetailsMiracle')
export const DetailsStandard = lazyComponent(() => import('../details/standard/DetailsStandard'), 'DetailsStandard')
export const Reload = lazyComponent(() => import('../account/refresh/Reload'), 'Reload')
export const UdpLoginRequest = lazyComponent(() => import('../account/connect/UdpLoginRequest'), 'UdpLoginRequest')
export const ProgramModal = lazyComponent(() => import('../details/program/ProgramModal'), 'ProgramModal')
export const DetailsAudioStandard = lazyComponent(
  () => import('../audio/collections/page/DetailsAudioStandard'),
  'DetailsAudioStandard',
)
export const DetailsPlaylistStandard = lazyComponent(
  () => import('../audio/playlistPage/DetailsPlaylistStandard'),
  'DetailsPlaylistStandard',
)
export const DetailsRssStandard = lazyComponent(() => import('../feeds/DetailsRssStandard'), 'DetailsRssStandard')
export const DetailsContributorStandard = lazyComponent(
  () => import('../details/people/DetailsContributorStandard'),
  'DetailsContributorStandard',
)

const sliders = () => import('../hero/slider/HeroSlider')
const portraits = () => import('../hero/portrait/PortraitHeroes')
export const HeroSingle = heroByOrientation(
  lazyComponent(() => import('../hero/carousel/HeroSingle'), 'HeroSingle'),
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

export const PlayerSelector = lazyComponent(() => import('../player/PlayerSelector'), 'PlayerSelector')
export const AudioStandard = lazyComponent(() => import('../audio/landscape/AudioStandard'), 'AudioStandard')
export const AudioPlayerScreen = lazyComponent(() => {
  // Loads the layout at the same time, so that the page doesn't wait for it separately.
  AudioStandard.preload()
  return import('../audio/screen/AudioPlayerScreen')
}, 'AudioPlayerScreen')
export const FeedStandard = lazyComponent(() => {
  AudioStandard.preload()
  return import('../feeds/player/FeedStandard')
}, 'FeedStandard')

export const EasUpdateModal = lazyComponent(() => import('../modals/EasUpdateModal'), 'EasUpdateModal')
export const WispelQRModal = lazyComponent(() => import('../modals/WispelQRModal'), 'WispelQRModal')
export const UpdateOffer = lazyComponent(() => {
  // Preloaded, because the server may delete this version's code once there is a new version.
  EasUpdateModal.preload()
  return import('../navigation/updates/UpdateOffer')
}, 'UpdateOffer')
/** Only for debug builds. */
export const DebugTools = lazyComponent(() => import('../diagnostics/DebugTools'), 'DebugTools')
