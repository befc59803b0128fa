// The blurred image behind the cards of a portrait hero.
import { useState } from 'react'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getRealHeight, getRealWidth } from '../../../base/app/layout/sizes'
import { getPerfFlags, perfDuration } from '../../../base/app/performance/performanceFlags'
import { FadeIn } from '../../../kit/components/FadeIn'
import { Image } from '../../../kit/components/images/Image'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { resolveImageSource } from '../images/heroImage'
import { type HeroItem, isImageSlide } from '../items/heroData'
import { heroProgram } from '../items/heroProgram'

const BLUR = 30

type Props = { item: HeroItem; time: number; fadeDurationMs: number }

export function HeroBackgroundCrossfade({ item, time, fadeDurationMs }: Props) {
  // The new layer fades in over the previous one.
  const [layers, setLayers] = useState<{ item: HeroItem; id: number }[]>([])
  const front = layers.at(-1)
  if (!isImageSlide(item) && item !== front?.item) setLayers([...layers.slice(-1), { item, id: (front?.id ?? 0) + 1 }])
  const fadeMs = getPerfFlags().heroMode === 'full' ? perfDuration(fadeDurationMs) : 0
  return (
    <View testID="single_portrait_background_image_container" style={StyleSheet.absoluteFill}>
      {layers.map(({ item, id }) => (
        <BackgroundBlurImage key={id} item={item} time={time} fadeMs={id > 1 ? fadeMs : 0} />
      ))}
    </View>
  )
}

function BackgroundBlurImage({ item, time, fadeMs }: { item: HeroItem; time: number; fadeMs: number }) {
  const { image } = resolveImageSource({ item, program: heroProgram(item, time), portrait: true })
  const size = { width: getRealWidth(), height: getRealHeight() }
  return (
    <FadeIn duration={fadeMs} style={StyleSheet.absoluteFill}>
      <Image
        uri={image && getCorrectStoragePrefix({ imageUrl: image, ...size, contentType: item._contentType, blur: BLUR })}
        style={{ width: '100%', height: '100%' }}
      />
    </FadeIn>
  )
}
