import { getContentLeftOffset } from '../app/layout/contentInsets'
import { getRealWidth, s } from '../app/layout/sizes'
import { useResolvedScreenName } from '../app/routes/currentScreen'
import type { ListedItem } from '../content/catalogue/contentLists'
import { View } from '../focus/primitives'
import type { RailDescriptor } from '../schemas/descriptor/rail'
import { HeroBackdrop } from './HeroBackdrop'
import { HeroTexts } from './HeroTexts'
import { getLinkBandColor } from './linkBandColor'

type Props = { item: ListedItem; railStyling: RailDescriptor; height: number }

/** The item that has the focus in a rail below: its picture at the right, its texts at the left. */
export function CompactHeroBand({ item, railStyling, height }: Props) {
  const imageWidth = (height * 16) / 9
  const left = getContentLeftOffset(useResolvedScreenName())
  return (
    <View style={{ height, overflow: 'hidden', backgroundColor: getLinkBandColor() }}>
      <View style={{ position: 'absolute', top: 0, right: 0, width: imageWidth, height }}>
        <HeroBackdrop item={item} width={imageWidth} height={height} gradient="hero-compact-media" />
      </View>
      <View style={{ marginLeft: left, marginTop: s(40), width: getRealWidth() - imageWidth - left }}>
        <HeroTexts item={item} texts={railStyling.texts} />
      </View>
    </View>
  )
}
