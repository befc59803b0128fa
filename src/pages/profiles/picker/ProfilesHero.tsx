// A slide show of the operator's titles behind the picker.
import { type ReactNode, useEffect, useState } from 'react'
import { SWIPER_ANIMATION_DURATION_MS } from '../../../base/app/constants'
import { isPhone, isWebTV } from '../../../base/app/device/platform'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { s } from '../../../base/app/layout/sizes'
import { useOrientation, useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { resolveClientColors } from '../../../base/app/operator/clientColors'
import { perfDuration, useStickyPerfFlags } from '../../../base/app/performance/performanceFlags'
import { useAppStore } from '../../../base/app/stores/appStore'
import { BackgroundImage } from '../../../elements/hero/images/BackgroundImage'
import { getHeroData, type HeroItem, isImageSlide } from '../../../elements/hero/items/heroData'
import { Swiper } from '../../../elements/hero/swiper/Swiper'
import { useSwiperCore } from '../../../elements/hero/swiper/useSwiperCore'
import { MetaRow } from '../../../elements/tiles/meta/MetaRow'
import { FadeIn } from '../../../kit/components/FadeIn'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { RemoteImageByArea } from '../../../kit/components/images/RemoteImageByArea'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { hexToRgba } from '../../../kit/styles/colors'
import { logoBackgroundStyle } from '../../../kit/styles/logoBackground'
import { usePageBackgroundColor } from '../../../kit/styles/pageColors'
import { usePickerDesign } from './look'
import { getMetaPlacementPosition, heightRatioOf } from './metaPlacement'
import './ProfilesHero.css'

type Props = { type: 'regular' | 'kids' }

const FADE_MS = 500

/** Cross-fades to the slide show of this `type`, or fades out without one. */
export function ProfilesHero({ type }: Partial<Props>) {
  const fadeMs = useStickyPerfFlags().chromeAnimations ? perfDuration(FADE_MS) : 0
  const [shown, setShown] = useState<Props['type'][]>([])
  if (type && !shown.includes(type)) setShown([...shown, type])
  useEffect(() => {
    const timer = setTimeout(() => setShown(types => types.filter(shownType => shownType === type)), fadeMs)
    return () => clearTimeout(timer)
  }, [type, fadeMs])
  return shown.map(layer => (
    <View
      key={layer}
      pointerEvents="none"
      style={[StyleSheet.absoluteFill, { opacity: layer === type ? 1 : 0, transition: `opacity ${fadeMs}ms` }]}
    >
      <ListedSlides type={layer} />
    </View>
  ))
}

function ListedSlides({ type }: Props) {
  const { list, type: listType } = usePickerDesign()?.content?.[`${type}_list`] ?? {}
  const [items, setItems] = useState<HeroItem[]>([])
  useEffect(() => {
    let isCurrent = true
    const content = { type: 'Content List', list: { list, type: listType } }
    getHeroData({ content }).then(loaded => isCurrent && setItems(loaded))
    return () => {
      isCurrent = false
    }
  }, [list, listType])
  return items.length > 0 && <SlideShow items={items} type={type} />
}

const META_FADE_MS = 700

function SlideShow({ items, type }: Props & { items: HeroItem[] }) {
  const { width, height } = useRealDimensions()
  const isPortrait = useOrientation() === 'portrait'
  const theme = useAppStore(state => state.application.theme)
  const page = usePageBackgroundColor()
  const color = resolveClientColors(theme?.app, type === 'kids').profiles ?? page
  const isAnimated = useStickyPerfFlags().chromeAnimations
  const duration = (ms: number) => (isAnimated ? perfDuration(ms) : 0)
  const core = useSwiperCore({
    items,
    elementWidth: width,
    glideMs: duration(SWIPER_ANIMATION_DURATION_MS),
    heroNotFocusable: true,
    autoSlideDirection: 'left',
  })
  const overlay = (item: HeroItem, fadeMs: number) => (
    <>
      <GradientOverlay type="profiles" color={color} />
      {!isPortrait && (
        <View style={{ ...StyleSheet.absoluteFill, width: '25%', backgroundImage: sideGradient(color) }} />
      )}
      <FadeIn key={item._id} duration={fadeMs} style={StyleSheet.absoluteFill}>
        <MetaOverlay item={item} />
      </FadeIn>
    </>
  )
  const slide = (item: HeroItem, isCurrent: boolean) => (
    <View style={{ width, height, overflow: 'hidden' }}>
      {isPortrait ? (
        <>
          <BackgroundImage item={item} blurred style={StyleSheet.absoluteFill} />
          <BackgroundImage
            item={item}
            width={width - s(20)}
            height={(width - s(20)) * heightRatioOf(item)}
            style={{ margin: 'auto', overflow: 'hidden', borderRadius: Number(theme?.images?.radius) || 0 }}
          />
        </>
      ) : (
        <Drift begins={isAnimated && isCurrent}>
          <BackgroundImage item={item} />
        </Drift>
      )}
      {/* Web-based televisions move one layer more smoothly than two, so the overlay is part of the slide. */}
      {isWebTV() && overlay(item, 0)}
    </View>
  )
  return (
    <FadeIn duration={duration(FADE_MS)} style={{ ...StyleSheet.absoluteFill, pointerEvents: 'none' }}>
      {/* Centred, because the window is wider than a slide on a phone in landscape. */}
      <View ref={core.root} testID="profiles_hero" style={{ flex: 1, width, alignSelf: 'center', overflow: 'hidden' }}>
        <Swiper items={items} core={core} renderSlide={slide} />
        {!isWebTV() && overlay(items[core.index]!, duration(META_FADE_MS))}
      </View>
    </FadeIn>
  )
}

/** The movement isn't reset when `begins` turns false: the image would jump while its slide leaves. */
function Drift({ begins, children }: { begins: boolean; children: ReactNode }) {
  const [hasBegun, setBegun] = useState(false)
  if (begins && !hasBegun) setBegun(true)
  const style = { '--drift': `${s(10)}px`, flex: 1 }
  return (
    <View className={hasBegun ? 'picker-drift' : undefined} style={style}>
      {children}
    </View>
  )
}

const sideGradient = (color: string) =>
  `linear-gradient(to right, ${color} 20%, ${hexToRgba(color, 0.7)} 50%, ${hexToRgba(color, 0)})`

/** The title's logo and metadata, in the area that the picker leaves free. */
function MetaOverlay({ item }: { item: HeroItem }) {
  const window = useRealDimensions()
  const isPortrait = useOrientation() === 'portrait'
  const insets = useSafeAreaInsets()
  const align = usePickerDesign()?.align ?? 'Grid'
  if (isImageSlide(item)) return null
  const position = getMetaPlacementPosition({ insets, ratio: heightRatioOf(item), align, isPortrait, window })
  const logo = !isPortrait && item.images?.logo
  const [widthShare, heightShare] = isPhone() ? [0.5, 0.25] : [0.15, 0.15]
  const box = { width: widthShare * window.width, height: heightShare * window.height }
  return (
    // Without the logo, the metadata is hidden from screen readers, because they couldn't tell which title it belongs
    // to.
    <View testID="profiles_hero_meta" aria-hidden={!logo} style={{ position: 'absolute', ...position }}>
      {logo && (
        <View style={{ ...box, alignItems: 'center', justifyContent: 'center' }}>
          <RemoteImageByArea
            uri={getCorrectStoragePrefix({ imageUrl: logo, width: box.width, contentType: item._contentType })}
            aria-label={item.name}
            targetArea={box.width * box.height}
            maxWidth={box.width}
            maxHeight={box.height}
            style={logoBackgroundStyle('profiles')}
          />
        </View>
      )}
      <MetaRow item={item} />
    </View>
  )
}
