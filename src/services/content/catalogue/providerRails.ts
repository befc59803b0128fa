// Builds the items of a provider rail: tiles with logos, which open nothing.
import { isPlainObject } from '../../../base/schemas/values'
import { normalizeTileStyle, type TileStyle, type TileStyleEntry } from './tileStyles'

type ProviderItem = {
  _id: string
  name: string
  images: { square: string; widescreen: string; poster: string }
  _provider: true
  _tileStyle: TileStyle | null
}

export const isProviderItem = (value: unknown): value is ProviderItem =>
  isPlainObject(value) && value._provider === true

export function buildProviderRailItems(
  entries: TileStyleEntry[] | undefined,
  logos: ReadonlyMap<string, string>,
): ProviderItem[] {
  return (entries ?? []).flatMap(entry => {
    if (!entry.ref) return []
    const logo = logos.get(entry.ref) ?? ''
    return {
      _id: `provider:${entry.ref}`,
      name: entry.ref,
      images: { square: logo, widescreen: logo, poster: logo },
      _provider: true,
      _tileStyle: normalizeTileStyle(entry),
    }
  })
}
