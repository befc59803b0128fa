// The props that a rail or grid passes to tiles of every kind.
import type { TileSizing } from '../../base/app/layout/tileSizing'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import type { StrictUnion } from '../../base/schemas/parse'
import type { SubItem } from '../../base/schemas/subItem'
import type { FirstFocusToken } from '../../kit/components/Pressable'
import type { FocusOptions } from '../../kit/focus/FocusPressable'
import type { ButtonKey } from '../../kit/styles/elementStyles'
import type { EdgeFlags } from '../../kit/styles/focusAnimators'

export type TileItem = StrictUnion<ContentItem | SubItem>

/** The fields that the item of every tile has, also that of a person or genre. */
export type BaseTileItem = { _id: string; name?: string; _contentType?: string }

export type TileProps<Item = ContentItem | SubItem> = EdgeFlags & {
  item: Item
  /** Index among the items of the rail or grid, from 0. */
  index?: number
  styling: RailDescriptor
  /** Must be the same object for all tiles of a row: their memoized styles depend on it. */
  sizing: TileSizing
  /** "Rails" or "Grids". */
  elementType: string
  buttonKey?: ButtonKey
  /** Overrides the border radius of the element's button. */
  borderRadius?: number
  focusOptions?: FocusOptions
  initialFocusToken?: boolean | FirstFocusToken
  /** Only needed if it isn't the name of the current route. */
  screenName?: string
  hideTranslation?: boolean
  titleNumberOfLines?: number
  subtextNumberOfLines?: number
  /** Two recordings of one channel have the same id, so the item is passed as well. */
  onPress?: (id: string, item: TileItem) => void
  onLongPress?: (id: string) => void
  onFocus?: () => void
  onBlur?: () => void
}
