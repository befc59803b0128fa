// One slide of a portrait hero.
import { memo } from '../../../base/app/layout/layoutMemo'
import { getRealWidth, s } from '../../../base/app/layout/sizes'
import { shouldShowLogo } from '../../../base/app/operator/logoPlacement'
import { testID } from '../../../base/app/testId'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { Pressable } from '../../../kit/components/Pressable'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { DescriptionRow } from '../../tiles/meta/DescriptionRow'
import { LogoRow } from '../../tiles/meta/LogoRow'
import { SleekMetaRow } from '../../tiles/meta/MetaRow'
import { StatusTimeRow } from '../../tiles/meta/StatusTimeRow'
import type { SlidesProps } from '../HeroBase'
import { BackgroundImage } from '../images/BackgroundImage'
import { SquareArtwork } from '../images/SquareArtwork'
import { type HeroItem, isImageSlide } from '../items/heroData'
import { heroProgram } from '../items/heroProgram'
import { PayPerViewStatus } from './PayPerViewStatus'
import { PortraitButtonRow } from './PortraitButtonRow'

export type CardLook = 'single' | 'slider' | 'sleek'

type Props = Pick<SlidesProps, 'styling' | 'actions' | 'time'> & {
  item: HeroItem
  look: CardLook
  width: number
  height: number
  isCurrent: boolean
}

/** Covers a thin line of the image that is visible where the card ends between two pixels. */
const OVER_THE_EDGES = { left: -1, right: -1, bottom: -1 }

export const PortraitCard = memo(function PortraitCard(props: Props) {
  const { item, styling, actions, time, look, width, height, isCurrent } = props
  const program = heroProgram(item, time)
  const isSingle = look === 'single'
  const corner = s(10)
  // Cards with buttons have no lower edge: they fade into the page.
  const shape = {
    width,
    height,
    overflow: 'hidden',
    borderRadius: isSingle ? corner : `${corner}px ${corner}px 0 0`,
  } as const
  if (isImageSlide(item)) {
    return (
      <View testID="slide_promo_visual_container" style={shape}>
        <BackgroundImage item={item} width={width} height={height} />
        {!isSingle && <GradientOverlay type="hero-slider" style={{ top: '75%' }} />}
      </View>
    )
  }

  const square = item.images?.poster || isSingle ? undefined : item.images?.square
  const side = Math.round(0.7 * getRealWidth())
  const margin = Math.max(0, Math.round((width - side) / 2))
  const row = { item, program, styling }
  const inset = s(look === 'slider' ? 5 : 0)
  const content = (
    <>
      <BackgroundImage item={item} program={program} width={width} height={height} blurred={Boolean(square)} />
      <GradientOverlay type={`hero-${look}`} style={OVER_THE_EDGES} />
      {square && item._contentType !== 'Channels' && (
        <SquareArtwork image={square} type={item._contentType} side={side} style={{ top: margin, left: margin }} />
      )}
      <View
        style={[
          StyleSheet.absoluteFill,
          { justifyContent: 'flex-end', alignItems: look === 'slider' ? undefined : 'center' },
          { paddingHorizontal: inset, paddingBottom: s(isSingle ? 20 : 25) },
        ]}
      >
        <LogoRow {...row} titleMaxWidth={width - 2 * inset} />
        {look === 'sleek' && <SleekMetaRow {...row} />}
        <StatusTimeRow {...row} time={time} />
        <DescriptionRow {...row} maxWidth={width - 2 * inset} />
        {!isSingle && <PortraitButtonRow {...row} time={time} actions={actions} focusable={isCurrent} />}
      </View>
      <PayPerViewStatus item={item} styling={styling} />
    </>
  )
  if (!isSingle) {
    return (
      <View testID="single_portrait_background_container" style={shape}>
        {content}
      </View>
    )
  }
  return (
    <Pressable
      testID={testID('hero', 'single', 'button')}
      // Without a label, a screen reader reads the card's texts.
      accessibilityLabel={shouldShowLogo(styling.placement) ? undefined : item.name}
      focusable={isCurrent}
      onPress={() => actions.onPressInformation(item)}
      style={shape}
    >
      {content}
    </Pressable>
  )
})
