/*
 * Draws one slide at the given size: an image slide as a single visual, any other item as a
 * backdrop with rows of text. The program is derived from the item and the time during the render,
 * and the rows all get the same item, program and styling. The rows are stacked upwards from
 * `textsEnd`, so the last one keeps its place when a row above it changes its height.
 */
import { memo } from '../../../base/app/layout/layoutMemo'
import { View } from '../../../kit/focus/primitives'
import { DescriptionRow } from '../../tiles/meta/DescriptionRow'
import { LogoRow } from '../../tiles/meta/LogoRow'
import { MetaRow, SleekMetaRow } from '../../tiles/meta/MetaRow'
import { LandscapeProgressRow } from '../../tiles/meta/ProgressRow'
import { StatusTimeRow } from '../../tiles/meta/StatusTimeRow'
import { HeroBackdrop } from '../images/HeroBackdrop'
import { SlidePromoVisual } from '../images/SlidePromoVisual'
import { type HeroItem, isImageSlide } from '../items/heroData'
import { heroProgram } from '../items/heroProgram'
import type { HeroStyling } from '../items/heroStyling'

/**
 * The values become part of the test ids and of `gradientType`, as in `hero-sleek`, so renaming
 * one changes those too.
 */
export type SliderLook = 'slider' | 'sleek'

type Props = {
  item: HeroItem
  styling: HeroStyling
  time: number
  look: SliderLook
  width: number
  height: number
  /** The left edge of the texts. */
  left: number
  /** The lower edge of the texts. */
  textsEnd: number
}

/** An item's image with its texts, or an image of the operator. */
export const LandscapeSlide = memo(function LandscapeSlide(props: Props) {
  const { item, styling, time, look, width, height, left, textsEnd } = props
  const program = heroProgram(item, time)
  // Image slides have no text rows, so `left`, `textsEnd` and `look` have no effect on them.
  if (isImageSlide(item)) return <SlidePromoVisual item={item} width={width} height={height} />
  const row = { item, program, styling }
  return (
    <View testID={`${look}_landscape_visual_container`} style={{ width, height }}>
      <HeroBackdrop
        testID={`${look}_landscape_background_view_container`}
        {...{ item, program }}
        gradientType={`hero-${look}`}
      />
      <View style={{ height: textsEnd, paddingHorizontal: left, justifyContent: 'flex-end' }}>
        <LogoRow {...row} />
        <StatusTimeRow {...row} time={time} />
        {look === 'sleek' ? <SleekMetaRow {...row} /> : <MetaRow {...row} />}
        <LandscapeProgressRow {...row} />
        <DescriptionRow {...row} />
      </View>
    </View>
  )
})
