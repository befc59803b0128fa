import { s } from '../../../base/app/layout/sizes'
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { View } from '../../../kit/focus/primitives'
import { getIconStyles } from '../../../kit/styles/elementStyles'
import { memoized } from '../../../kit/styles/memoized'
import { offersReplay } from '../../../services/content/guide/replay'
import type { TileItem } from '../props'
import { isChannelOrCam } from '../texts/lines'
import { LiveTag, ReplayTag } from './LiveTag'

type Direction = 'row' | 'column'
type Props = {
  data: TileItem
  styling: Pick<RailDescriptor, 'override'>
  isLive?: boolean
  direction?: Direction
  testID?: string
}

/** The "live" and "replay" tags on the tile of a channel or camera. */
export function LiveStatusTileTags({ data, styling, isLive, direction = 'row', testID }: Props) {
  if (!isChannelOrCam(data)) return null
  const showsLive = isLive && getIconStyles(styling.override?.icons).showLive
  const showsReplay = offersReplay(data)
  if (!showsLive && !showsReplay) return null
  return (
    <View testID={testID} style={corner(direction)}>
      {showsReplay && <ReplayTag style={!showsLive && { marginBottom: s(2) }} />}
      {showsLive && <LiveTag />}
    </View>
  )
}

const corner = memoized(
  (flexDirection: Direction) =>
    ({
      position: 'absolute',
      left: s(5),
      right: s(5),
      bottom: s(5),
      zIndex: 1,
      flexDirection,
      flexWrap: 'wrap',
      justifyContent: 'flex-end',
      alignItems: 'flex-end',
      gap: s(2),
    }) as const,
)
