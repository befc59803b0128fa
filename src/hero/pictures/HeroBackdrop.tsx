import { getRealHeight, getRealWidth } from '../../app/layout/sizes'
import { GradientOverlay } from '../../components/gradients/GradientOverlay'
import type { GradientType } from '../../components/gradients/gradientTypes'
import { StyleSheet, View } from '../../focus/primitives'
import type { EpgProgram } from '../../schemas/epg'
import type { HeroItem } from '../items/heroData'
import { BackgroundImage } from './BackgroundImage'

type Props = {
  item: HeroItem
  program?: EpgProgram
  gradientType: GradientType
  /** The window's, unless given. */
  width?: number
  height?: number
  testID?: string
}

/** An item's picture, darkened where texts stand. */
export function HeroBackdrop({ gradientType, testID, ...picture }: Props) {
  const { width = getRealWidth(), height = getRealHeight() } = picture
  return (
    <View testID={testID} style={StyleSheet.absoluteFill}>
      <BackgroundImage {...picture} />
      <GradientOverlay type={gradientType} style={{ width, height }} />
    </View>
  )
}
