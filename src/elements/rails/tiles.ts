import { type ComponentType, useState } from 'react'
import { getContentAdapter, hasContentAdapter } from '../../base/app/items/contentAdapters'
import { useMemo } from '../../base/app/layout/layoutMemo'
import { useRealDimensions } from '../../base/app/layout/windowDimensions'
import { getPerfFlags } from '../../base/app/performance/performanceFlags'
import type { RailDescriptor } from '../../base/schemas/descriptor/rail'
import { Morphing } from '../tiles/previews/Morphing'
import { PlayerTile } from '../tiles/previews/PlayerTile'
import type { TileProps } from '../tiles/props'
import { Rectangle } from '../tiles/Rectangle'
import { Round } from '../tiles/Round'
import { getRailSizing } from '../tiles/railSizing'
import { Square } from '../tiles/Square'
import { isTileKind, type TileKind } from '../tiles/shapes'
import { Widescreen } from '../tiles/Widescreen'
import { type EagerTileKind, type LazyTileKind, listTypeOf } from './elements'
import { lazyPodcastCard, lazyTiles } from './special/lazyRails'

const EAGER_TILES: Readonly<Record<EagerTileKind, ComponentType<TileProps>>> = {
  Widescreen,
  Square,
  Round,
  Rectangle,
  Player: PlayerTile,
  Morphing,
}

const isEagerTileKind = (kind: string): kind is EagerTileKind => Object.hasOwn(EAGER_TILES, kind)
const isLazyTileKind = (kind: string): kind is LazyTileKind => isTileKind(kind) && !isEagerTileKind(kind)

/** Suspends the caller while the code of a lazily loaded kind is loading. */
export function useTileComponent(kind: string): ComponentType<TileProps> {
  if (kind === 'InteractiveCard') return lazyPodcastCard.read().InteractiveCard
  if (isLazyTileKind(kind)) return lazyTiles.read().LAZY_TILES[kind]
  return isEagerTileKind(kind) ? EAGER_TILES[kind] : Widescreen
}

function tileKindOf(railType: string): TileKind {
  const isTooHeavy = railType === 'Morphing' && !getPerfFlags().tileMorphing
  return isTileKind(railType) && !isTooHeavy ? railType : 'Widescreen'
}

/** A top ten has the shape of what it ranks, such as posters for films. */
function top10TileType(styling: RailDescriptor): string {
  const type = listTypeOf(styling)
  return hasContentAdapter(type) ? getContentAdapter(type).uiConfig.top10TileShape : 'Widescreen'
}

function sizingOf(drawnKind: string, styling: RailDescriptor, screenName: string) {
  const railsType = drawnKind === 'Top10' ? top10TileType(styling) : drawnKind
  return getRailSizing({ styling, railsType, screenName })
}

/** `sizing` is memoized, because the tiles' styles are cached by its identity. */
export function useRailSizing(railType: string, styling: RailDescriptor, screenName: string) {
  // Visible tiles keep their kind if the device turns out to be slow.
  const [drawnKind] = useState(() => tileKindOf(railType))
  const { width } = useRealDimensions()
  // biome-ignore lint/correctness/useExhaustiveDependencies: a resized window has other tile sizes
  const sizing = useMemo(() => sizingOf(drawnKind, styling, screenName), [styling, drawnKind, screenName, width])
  return { drawnKind, sizing }
}

export function useRailTiles(railType: string, styling: RailDescriptor, screenName: string) {
  const { drawnKind, sizing } = useRailSizing(railType, styling, screenName)
  return { Tile: useTileComponent(drawnKind), drawnKind, sizing }
}
