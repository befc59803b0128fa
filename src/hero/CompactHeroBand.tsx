import { getContentLeftOffset } from '../app/layout/contentInsets'
import { getRealWidth, s } from '../app/layout/sizes'
import { useResolvedScreenName } from '../app/routes/currentScreen'
import type { ListedItem } from '../content/catalogue/contentLists'
import { View } from '../focus/primitives'
import type { RailDescriptor } from '../schemas/descriptor/rail'
import { DescriptionRow } from '../tiles/meta/DescriptionRow'
import { LogoRow } from '../tiles/meta/LogoRow'
import { SleekMetaRow } from '../tiles/meta/MetaRow'
import { isHeroSlide } from './items/heroData'
import { useHeroEpg } from './items/onAir'
import { getLinkBandColor } from './linkBandColor'
import { HeroBackdrop } from './pictures/HeroBackdrop'

type Props = { item: ListedItem; railStyling: RailDescriptor; height: number }

/** The item that has the focus in a rail below: its picture at the right, its texts at the left. */
export function CompactHeroBand({ item, railStyling, height }: Props) {
  const imageWidth = (height * 16) / 9
  const left = getContentLeftOffset(useResolvedScreenName())
  const textWidth = getRealWidth() - imageWidth - left
  const row = { item, program: useHeroEpg(item), styling: railStyling }
  return (
    <View style={{ height, overflow: 'hidden', backgroundColor: getLinkBandColor() }}>
      <View style={{ position: 'absolute', top: 0, right: 0, width: imageWidth, height }}>
        <HeroBackdrop
          item={item}
          program={row.program}
          width={imageWidth}
          height={height}
          gradientType="hero-compact-media"
        />
      </View>
      {!isHeroSlide(item) && (
        <View style={{ marginLeft: left, marginTop: s(40), width: textWidth }}>
          <LogoRow {...row} isRailItem titleMaxWidth={textWidth} />
          <SleekMetaRow {...row} />
          <DescriptionRow {...row} maxWidth={textWidth} />
        </View>
      )}
    </View>
  )
}
