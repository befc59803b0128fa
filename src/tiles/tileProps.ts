// What a rail or grid gives to a tile of any kind.
import type { TileSizing } from '../app/layout/tileSizing'
import type { FocusToken } from '../components/Pressable'
import type { FocusOptions } from '../focus/FocusPressable'
import type { ContentItem } from '../schemas/contentItem'
import type { RailDescriptor } from '../schemas/descriptor/rail'
import type { StrictUnion } from '../schemas/parse'
import type { SubItem } from '../schemas/subItem'
import type { ButtonKey } from '../styles/elementStyles'
import type { EdgeFlags } from '../styles/focusAnimators'

export type TileItem = StrictUnion<ContentItem | SubItem>

/** The least that is known of what a tile stands for: also of a person or a genre. */
export type TileSubject = { _id: string; name?: string; _contentType?: string }

export type TileProps<Item = ContentItem | SubItem> = EdgeFlags & {
  item: Item
  /** Its place among the items of its row, from 0. */
  index?: number
  styling: RailDescriptor
  /** The same record for all tiles of a row: their styles are made once for it. */
  sizing: TileSizing
  /** "Rails" or "Grids". */
  elementType: string
  buttonKey?: ButtonKey
  /** In place of the corners of the element's button. */
  borderRadius?: number
  focusOptions?: FocusOptions
  initialFocusToken?: boolean | FocusToken
  /** Where it isn't the name of the tile's own route. */
  screenName?: string
  hideTranslation?: boolean
  titleNumberOfLines?: number
  subtextNumberOfLines?: number
  /** Two recordings of one channel have the same id: the item tells them apart. */
  onPress?: (id: string, item: TileItem) => void
  onLongPress?: (id: string) => void
  onFocus?: () => void
  onBlur?: () => void
}
