import { getRealHeight } from '../../../base/app/layout/sizes'
import type { EpgProgram } from '../../../base/schemas/epg'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import type { GradientType } from '../../../kit/components/gradients/types'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import type { HeroItem } from '../items/heroData'
import { BackgroundImage } from './BackgroundImage'
import { WideHeroSquareArtwork } from './SquareArtwork'

type Props = { item: HeroItem; program?: EpgProgram; gradientType: GradientType; testID?: string }

/** An item's image at the size of the window, with a gradient. */
export const HeroBackdrop = ({ item, program, gradientType, testID }: Props) => (
  <View testID={testID} style={[StyleSheet.absoluteFill, { overflow: 'hidden' }]}>
    <BackgroundImage item={item} program={program} />
    <GradientOverlay type={gradientType} />
    <WideHeroSquareArtwork item={item} height={getRealHeight()} />
  </View>
)
