import { isTV, isWeb } from '../../base/app/device/platform'
import { s } from '../../base/app/layout/sizes'
import type { TileSizing } from '../../base/app/layout/tileSizing'
import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import { type ButtonKey, getImageStyles } from '../../kit/styles/elementStyles'
import { getFocusStylesWithOverride } from '../../kit/styles/focusStyles'
import { getGlobalStyles } from '../../kit/styles/globalStyles'
import { getTileWidth, parsePromoCardRatio, TileHeight } from './shapes'

type Request = {
  styling?: Pick<RailDescriptor, 'components' | 'override' | 'placement'>
  /** Overrides the default height of this kind of tile. */
  height?: number | string | null
  /** Whether `height` is in design units. */
  applyScaler?: boolean
  screenName?: string
  buttonKey?: ButtonKey
}

type TileRequest = Request & {
  tileType: string
  elementType: string
  /** A width in CSS pixels, which replaces the one that follows from the height. */
  width?: number
}

export function getTileSizing(request: TileRequest): TileSizing {
  const { tileType: type, screenName, styling } = request
  const height = baseHeight(request)
  const cardRatio = parsePromoCardRatio(styling?.placement?.card_ratio)
  const width = request.width ?? getTileWidth({ type, height, screenName, cardRatio })
  const frame = 2 * (getImageStyles(styling?.override?.image).margin + borderWidth(request))
  return {
    contentWidth: width,
    contentHeight: height,
    imageWidth: width - frame,
    imageHeight: height - frame,
  }
}

function baseHeight({ tileType, height, applyScaler = true }: TileRequest): number {
  if (!height) return TileHeight(tileType)
  return applyScaler ? s(Number(height)) : Number(height)
}

/** On televisions and in browsers, the border of a tile's focus style; elsewhere, that of its button style. */
function borderWidth({ elementType, styling, buttonKey = 'button' }: TileRequest): number {
  if (isTV() || isWeb()) return getFocusStylesWithOverride(elementType, styling?.override?.focus).focus.borderWidth ?? 0
  return getGlobalStyles().getPressable(styling?.components?.[buttonKey]?._id).borderWidth
}

export const getRailSizing = ({ railsType, ...request }: Request & { railsType: string }): TileSizing =>
  getTileSizing({ ...request, tileType: railsType, elementType: 'Rails' })
