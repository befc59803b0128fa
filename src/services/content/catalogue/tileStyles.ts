// The operator's styles for single tiles.
import type { RailDescriptor } from '../../../base/schemas/descriptor/rail'
import { isPlainObject } from '../../../base/schemas/values'

type RailList = NonNullable<NonNullable<RailDescriptor['content']>['list']>
export type TileStyleEntry = NonNullable<RailList['item_styles']>[number]

export type TileStyle = {
  /** Appears behind the item's own image. A style with an image has no `gradient`. */
  image?: string
  gradient?: [string, string]
  hideImage: boolean
  hideText: boolean
}

// The key of an item in `item_styles`.
function getItemStyleKey({ _id, parent_id }: { _id?: unknown; parent_id?: unknown }): string {
  if (!_id) return ''
  return parent_id ? `${parent_id}:${_id}` : String(_id)
}

export function normalizeTileStyle({ styling, hide_image, hide_text }: TileStyleEntry): TileStyle | null {
  const image = styling?.image || undefined
  const first = styling?.background1 || styling?.background2
  const second = styling?.background2 || first
  const gradient: TileStyle['gradient'] = !image && first && second ? [first, second] : undefined
  const style = { image, gradient, hideImage: hide_image === true, hideText: hide_text === true }
  return Object.values(style).some(Boolean) ? style : null
}

/** The item's own `_tileStyle` takes precedence over `railStyling`. */
export function resolveTileItemStyle(railStyling: RailDescriptor | undefined, item: unknown): TileStyle | null {
  if (!isPlainObject(item)) return null
  if ('_tileStyle' in item) return item._tileStyle as TileStyle | null
  const key = getItemStyleKey(item)
  const entry = key && railStyling?.content?.list?.item_styles?.find(({ ref }) => ref === key)
  return entry ? normalizeTileStyle(entry) : null
}
