import { getRealHeight } from '../../app/layout/sizes'
import { GradientOverlay } from '../../components/gradients/GradientOverlay'
import type { GradientType } from '../../components/gradients/gradientTypes'
import { StyleSheet, View } from '../../focus/primitives'
import type { EpgProgram } from '../../schemas/epg'
import type { HeroItem } from '../items/heroData'
import { BackgroundImage } from './BackgroundImage'
import { WideHeroSquareArtwork } from './SquareArtwork'

type Props = { item: HeroItem; program?: EpgProgram; gradientType: GradientType; testID?: string }

/** An item's image at the size of the window, with a gradient behind the texts. The parent's lower edge clips it. */
export const HeroBackdrop = ({ item, program, gradientType, testID }: Props) => (
  <View testID={testID} style={[StyleSheet.absoluteFill, { overflow: 'hidden' }]}>
    <BackgroundImage item={item} program={program} />
    <GradientOverlay type={gradientType} />
    <WideHeroSquareArtwork item={item} height={getRealHeight()} />
  </View>
)
