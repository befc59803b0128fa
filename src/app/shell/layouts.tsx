// The details, hero and player layouts. They are loaded on first use, and every `import()` of one stands here.
import { PlainText } from '../../components/PlainText'
import { View } from '../../focus/primitives'

// Stands in for a layout that isn't built yet.
const placeholder = (name: string) => () => (
  <View style={{ flex: 1, alignItems: 'center', justifyContent: 'center' }}>
    <PlainText size="text-2xl">{name}</PlainText>
  </View>
)

export const DetailsMiracle = placeholder('DetailsMiracle')
export const DetailsStandard = placeholder('DetailsStandard')
export const DetailsAudioStandard = placeholder('DetailsAudioStandard')
export const DetailsPlaylistStandard = placeholder('DetailsPlaylistStandard')
export const DetailsRssStandard = placeholder('DetailsRssStandard')
export const DetailsContributorStandard = placeholder('DetailsContributorStandard')

export const HeroSingle = placeholder('HeroSingle')
export const HeroSlider = placeholder('HeroSlider')
export const HeroSleek = placeholder('HeroSleek')

export const VideoStandard = placeholder('VideoStandard')
export const VideoSleek = placeholder('VideoSleek')
export const PwaVideoPlayer = placeholder('PwaVideoPlayer')
export const PwaSleek = placeholder('PwaSleek')
export const AudioStandard = placeholder('AudioStandard')
export const FeedPlayerLandscape = placeholder('FeedPlayerLandscape')
