import { useContentLeftOffset } from '../../base/app/layout/contentInsets'
import { memo } from '../../base/app/layout/layoutMemo'
import { LINK_TO_HEADER_SIZES } from '../../base/app/layout/linkedHeaderSizes'
import { getRealWidth, s } from '../../base/app/layout/sizes'
import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import { GradientOverlay } from '../../kit/components/gradients/GradientOverlay'
import { View } from '../../kit/focus/primitives'
import type { ListedItem } from '../../services/content/catalogue/contentLists'
import { DescriptionRow } from '../tiles/meta/DescriptionRow'
import { LogoRow } from '../tiles/meta/LogoRow'
import { SleekMetaRow } from '../tiles/meta/MetaRow'
import { LandscapeProgressRow } from '../tiles/meta/ProgressRow'
import type { RowStyling } from '../tiles/meta/rowProps'
import { StatusTimeRow } from '../tiles/meta/StatusTimeRow'
import { BackgroundImage } from './images/BackgroundImage'
import { WideHeroSquareArtwork } from './images/SquareArtwork'
import { isImageSlide } from './items/heroData'
import { heroProgram, useHeroTime } from './items/heroProgram'
import { getLinkPreviewColor } from './linkPreviewColor'

type Props = { item: ListedItem; railStyling: RailDescriptor; heroStyling?: RowStyling; height: number }

/** Shows the focused item of a linked rail. */
export const CompactHeroBand = memo(function CompactHeroBand({ item, railStyling, heroStyling, height }: Props) {
  const imageWidth = (height * 16) / 9
  const left = useContentLeftOffset()
  const textWidth = getRealWidth() - imageWidth - left
  const time = useHeroTime([item])
  const program = heroProgram(item, time)
  const railRow = { item, program, styling: railStyling }
  const heroRow = { item, program, styling: heroStyling ?? railStyling }
  const isSlide = isImageSlide(item)
  return (
    <View
      testID="compact_hero_band_fill"
      style={{ height, overflow: 'hidden', backgroundColor: getLinkPreviewColor() }}
    >
      <View testID="compact_hero_media_box" style={{ position: 'absolute', top: 0, right: 0 }}>
        <BackgroundImage
          testID={isSlide ? 'slide_promo_compact_image' : undefined}
          {...{ item, program, height }}
          width={imageWidth}
          aspectRatio="16:9"
        />
        <GradientOverlay type="hero-compact-media" inline />
        <WideHeroSquareArtwork item={item} height={height} />
      </View>
      {!isSlide && (
        <View
          testID="compact_hero_band_text_view_container"
          style={{
            top: s(20),
            left,
            width: textWidth,
            height: Math.min(LINK_TO_HEADER_SIZES.slideHeight, height - s(20)),
            justifyContent: 'center',
            overflow: 'hidden',
          }}
        >
          <LogoRow {...railRow} isRailItem titleMaxWidth={textWidth} />
          <StatusTimeRow {...heroRow} time={time} />
          <SleekMetaRow {...railRow} />
          <LandscapeProgressRow {...heroRow} />
          <DescriptionRow {...railRow} maxWidth={textWidth - s(24)} />
        </View>
      )}
    </View>
  )
})
