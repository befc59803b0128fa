// The details, hero and player layouts. They are loaded on first use, and every `import()` of one stands here.

import { useEffect } from 'react'
import { lazyComponent } from '../app/lazyComponent'
import { useRoute } from '../app/routes/page'
import { useFocusableLoaderDismiss } from '../components/FocusableLoader'
import { RoutePage } from '../components/RoutePage'
import { byOrientation } from '../hero/byOrientation'
import { useChosenTitle } from '../navigation/routes/useChosenTitle'

// Stands in for the layouts that aren't built yet.
function ChosenTitle() {
  useEffect(useFocusableLoaderDismiss(), [])
  const type = useRoute()?.name ?? ''
  return <RoutePage name={useChosenTitle(type) || type} />
}

export const DetailsMiracle = lazyComponent(() => import('../details/miracle/DetailsMiracle'), 'DetailsMiracle')
export const DetailsStandard = lazyComponent(() => import('../details/standard/DetailsStandard'), 'DetailsStandard')
export const ProgramModal = lazyComponent(() => import('../details/programme/ProgramModal'), 'ProgramModal')
export const DetailsAudioStandard = ChosenTitle
export const DetailsPlaylistStandard = ChosenTitle
export const DetailsRssStandard = ChosenTitle
export const DetailsContributorStandard = lazyComponent(
  () => import('../details/people/DetailsContributorStandard'),
  'DetailsContributorStandard',
)

const sliders = () => import('../hero/slider/HeroSlider')
const portraits = () => import('../hero/portrait/PortraitHeroes')
export const HeroSingle = byOrientation(
  lazyComponent(() => import('../hero/carousel/HeroSingle'), 'HeroSingle'),
  lazyComponent(portraits, 'HeroSinglePortrait'),
)
export const HeroSlider = byOrientation(
  lazyComponent(sliders, 'HeroSlider'),
  lazyComponent(portraits, 'HeroSliderPortrait'),
)
export const HeroSleek = byOrientation(
  lazyComponent(sliders, 'HeroSleek'),
  lazyComponent(portraits, 'HeroSleekPortrait'),
)

export const PlayerSelector = lazyComponent(() => import('../player/PlayerSelector'), 'PlayerSelector')
export const AudioStandard = lazyComponent(() => import('../audio/landscape/AudioStandard'), 'AudioStandard')
export const AudioPlayerScreen = lazyComponent(() => {
  // So that the screen doesn't wait a second time, for its layout.
  AudioStandard.preload()
  return import('../audio/screen/AudioPlayerScreen')
}, 'AudioPlayerScreen')
export const FeedPlayerLandscape = ChosenTitle
