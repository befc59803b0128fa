// The details, hero and player layouts. They are loaded on first use, and every `import()` of one stands here.

import { useRoute } from '../app/routes/page'
import { RoutePage } from '../components/RoutePage'
import { useChosenTitle } from '../navigation/useChosenTitle'

// Stands in for the layouts that aren't built yet.
function ChosenTitle() {
  const type = useRoute()?.name ?? ''
  return <RoutePage name={useChosenTitle(type) || type} />
}

export const DetailsMiracle = ChosenTitle
export const DetailsStandard = ChosenTitle
export const DetailsAudioStandard = ChosenTitle
export const DetailsPlaylistStandard = ChosenTitle
export const DetailsRssStandard = ChosenTitle
export const DetailsContributorStandard = ChosenTitle

export const HeroSingle = ChosenTitle
export const HeroSlider = ChosenTitle
export const HeroSleek = ChosenTitle

export const VideoStandard = ChosenTitle
export const VideoSleek = ChosenTitle
export const PwaVideoPlayer = ChosenTitle
export const PwaSleek = ChosenTitle
export const AudioStandard = ChosenTitle
export const FeedPlayerLandscape = ChosenTitle
