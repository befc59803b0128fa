// The details, hero and player layouts. They are loaded on first use, and every `import()` of one stands here.

import { useEffect } from 'react'
import { lazyComponent } from '../app/lazyComponent'
import { useRoute } from '../app/routes/page'
import { useFocusableLoaderDismiss } from '../components/FocusableLoader'
import { RoutePage } from '../components/RoutePage'
import { useChosenTitle } from '../navigation/useChosenTitle'

// Stands in for the layouts that aren't built yet.
function ChosenTitle() {
  useEffect(useFocusableLoaderDismiss(), [])
  const type = useRoute()?.name ?? ''
  return <RoutePage name={useChosenTitle(type) || type} />
}

export const DetailsMiracle = lazyComponent(() => import('../details/miracle/DetailsMiracle'), 'DetailsMiracle')
// The standard page isn't built yet: this one stands in for it.
export const DetailsStandard = DetailsMiracle
export const DetailsAudioStandard = ChosenTitle
export const DetailsPlaylistStandard = ChosenTitle
export const DetailsRssStandard = ChosenTitle
export const DetailsContributorStandard = lazyComponent(
  () => import('../details/people/DetailsContributorStandard'),
  'DetailsContributorStandard',
)

export const HeroSingle = lazyComponent(() => import('../hero/carousel/HeroSingle'), 'HeroSingle')
// The slider and the sleek hero aren't built yet: the single one stands in for them.
export const HeroSlider = HeroSingle
export const HeroSleek = HeroSingle

export const PlayerSelector = lazyComponent(() => import('../player/PlayerSelector'), 'PlayerSelector')
export const AudioStandard = ChosenTitle
export const FeedPlayerLandscape = ChosenTitle
