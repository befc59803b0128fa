import { useCurrentScreenName } from '../app/routes/currentScreen'
import { resolveTileItemStyle, type TileStyle } from '../content/catalogue/tileStyles'
import { useContentProgress } from '../profiles/service/progress/useContentProgress'
import type { EpgProgram } from '../schemas/epg'
import { type TileLook, useTileLook } from './tileLook'
import type { TileItem, TileProps } from './tileProps'

/** All that the layers of a tile draw from. */
export type Tile = TileProps & {
  /** A channel comes with the programme that is on air. */
  data: TileItem
  /** On air on this channel or station. */
  program: EpgProgram | undefined
  look: TileLook
  /** What the operator has set for this one item. */
  itemStyle: TileStyle | null
  screenName: string
  /** From 0 to 100; -1 without any. */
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
