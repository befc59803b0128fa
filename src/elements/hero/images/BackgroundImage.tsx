import { isPhone } from '../../../base/app/device/platform'
import { getLiveImage } from '../../../base/app/items/channelStills'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getRealHeight, getRealWidth, isPortraitLayout } from '../../../base/app/layout/sizes'
import { perfDuration, useStickyPerfFlags } from '../../../base/app/performance/performanceFlags'
import type { EpgProgram } from '../../../base/schemas/epg'
import { Image } from '../../../kit/components/images/Image'
import { type Style, View } from '../../../kit/focus/primitives'
import type { HeroItem } from '../items/heroData'
import { HERO_FILL_BLUR_AMOUNT, resolveImageSource } from './heroImage'
import './heroImages.css'

type Props = {
  item: HeroItem
  program?: EpgProgram
  width?: number
  height?: number
  /** With an aspect ratio, a title shows its landscape image in portrait orientation, too. */
  aspectRatio?: string
  blurred?: boolean
  testID?: string
  style?: Style
}

const FADE_IN_MS = 200

function imageUrlOf({ item, program, width: requestedWidth, height, aspectRatio, blurred }: Props): string | undefined {
  const contentType = item._contentType
  const share = contentType === 'Channels' ? 0.5 : 1
  const width = Math.round(requestedWidth ?? getRealWidth() * share)
  const { image, applyBlur } = resolveImageSource({ item, program, portrait: isPortraitLayout() && !aspectRatio })
  if (image) {
    const blur = applyBlur || blurred ? HERO_FILL_BLUR_AMOUNT : undefined
    return getCorrectStoragePrefix({ imageUrl: image, width, contentType, aspectRatio, blur })
  }
  if (item._contentType !== 'Channels' || isPhone()) return undefined
  const stream = item.streams?.urls?.standard_url
  return getLiveImage(stream, program?.s, width, height ?? getRealHeight() * share, contentType)
}

export function BackgroundImage(props: Props) {
  const { width = getRealWidth(), height = getRealHeight(), testID, style } = props
  const fadeMs = useStickyPerfFlags().heroMode === 'full' ? perfDuration(FADE_IN_MS) : 0
  const uri = imageUrlOf(props)
  return (
    <View className="hero-picture" style={[style, { width, height }]}>
      <Image key={uri} uri={uri} testID={testID} style={{ width, height, transitionDuration: `${fadeMs}ms` }} />
    </View>
  )
}
