import { useCurrentScreenName } from '../../base/app/routes/currentScreen'
import type { EpgProgram } from '../../base/schemas/epg'
import { resolveTileItemStyle, type TileStyle } from '../../services/content/catalogue/tileStyles'
import { useContentProgress } from '../../services/profiles/progress/useContentProgress'
import { type TileLook, useTileLook } from './look'
import type { TileItem, TileProps } from './props'

export type Tile = TileProps & {
  /** The item; for a channel, with its programme. */
  data: TileItem
  program: EpgProgram | undefined
  look: TileLook
  /** The style that the operator has set for this single item. */
  itemStyle: TileStyle | null
  screenName: string
  /** A percentage; -1 means unknown. */
  progress: number
  isLive: boolean
  recordingStatus: string | null
}

export function useTile(props: TileProps): Tile {
  const { item, styling } = props
  const route = useCurrentScreenName()
  const { progress, isLive, recordingStatus, programData, dataWithProgram } = useContentProgress({ data: item })
  return {
    ...props,
    data: (dataWithProgram ?? item) as TileItem,
    program: programData,
    look: useTileLook(props),
    itemStyle: resolveTileItemStyle(styling, item),
    screenName: props.screenName ?? route,
    progress,
    isLive,
    recordingStatus,
  }
}
