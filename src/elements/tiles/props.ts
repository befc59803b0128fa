import type { TileSizing } from '../../base/app/layout/tileSizing'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import type { StrictUnion } from '../../base/schemas/parse'
import type { SubItem } from '../../base/schemas/subItem'
import type { FirstFocusToken } from '../../kit/components/Pressable'
import type { FocusOptions } from '../../kit/focus/FocusPressable'
import type { ButtonKey } from '../../kit/styles/elementStyles'
import type { RowEdgeFlags } from '../../kit/styles/focusAnimators'

export type TileItem = StrictUnion<ContentItem | SubItem>

export type BaseTileItem = { _id: string; name?: string; _contentType?: string }

export type TileProps<Item = ContentItem | SubItem> = RowEdgeFlags & {
  item: Item
  /** From 0, not counting the buttons at a rail's start. */
  index?: number
  styling: RailDescriptor
  /** Has to be memoized, because the tiles' styles are cached by its identity. */
  sizing: TileSizing
  /** "Rails" or "Grids". */
  elementType: string
  buttonKey?: ButtonKey
  borderRadius?: number
  focusOptions?: FocusOptions
  initialFocusToken?: boolean | FirstFocusToken
  screenName?: string
  hideTranslation?: boolean
  titleNumberOfLines?: number
  subtextNumberOfLines?: number
  /** `item` tells apart the recordings of one channel, which have the same id. */
  onPress?: (id: string, item: TileItem) => void
  onLongPress?: (id: string) => void
  onFocus?: () => void
  onBlur?: () => void
}
