/*
 * Binds one unit of an audio collection to a list tile. What all rows share arrives in a single
 * context object, while the item, its index and the focus token are passed for the single cell.
 * From these the row looks up its number and its progress, and finds out whether it should be
 * dimmed. The handlers for options and playlists are passed on only if the row qualifies for them,
 * otherwise the tile gets undefined.
 */
import { useDeviceStore } from '../../../../base/app/stores/deviceStore'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import type { FirstFocusToken } from '../../../../kit/components/Pressable'
import { downloadKeyForItem, useIsOfflineAndNotCached } from '../../../../services/downloads/cachedItems'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import type { WithResume } from '../list/audioList'
import {
  type AudioRowData,
  type CollectionUnit,
  canAddAudioRowToPlaylist,
  hasAudioRowOptions,
} from '../options/rowOptions'
import { AudioListTile } from '../rows/AudioListTile'

export type CollectionRowItem = WithResume<CollectionUnit>

export type SharedCollectionRowProps = {
  collection: ContentItem
  config: AudioRowData['config']
  screenName: string
  styling: DetailsStyling
  /**
   * Looked up by unit id rather than by position, so a row keeps its number when the list is
   * sorted or filtered.
   */
  numbers: ReadonlyMap<string, number | string>
  showsProgress: boolean
  onPlay: (item: CollectionRowItem, index: number) => void
  onOptions: (item: CollectionRowItem, index: number) => void
  onAddToPlaylist: (item: CollectionRowItem) => void
}

type Props = {
  item: CollectionRowItem
  index: number
  context: SharedCollectionRowProps
  initialFocusToken?: FirstFocusToken
}

export function CollectionRow({ item, index, context, initialFocusToken }: Props) {
  const { collection, config, screenName, styling, numbers, showsProgress } = context
  // Selects only the connection flag, so the decision about the options button is made again when
  // the network comes or goes.
  const connected = useDeviceStore(state => state.isConnectedToNetwork)
  const row = { item, collection, config }
  return (
    <AudioListTile
      item={item}
      index={index}
      initialFocusToken={initialFocusToken}
      styling={styling}
      config={config}
      progress={showsProgress ? item.__resumeProgress : undefined}
      dimmed={useIsOfflineAndNotCached(downloadKeyForItem(item))}
      type={screenName}
      displayNumber={numbers.get(item._id)}
      collection={collection}
      onPlay={context.onPlay}
      onOptions={hasAudioRowOptions(row, connected) ? context.onOptions : undefined}
      onAddToPlaylist={canAddAudioRowToPlaylist(row) ? context.onAddToPlaylist : undefined}
    />
  )
}
