// Which tile a kind of rail draws, and how large.
import { type ComponentType, useMemo, useState } from 'react'
import { getContentAdapter, hasContentAdapter } from '../app/items/contentAdapters'
import { useRealDimensions } from '../app/layout/windowDimensions'
import { getPerfFlags } from '../app/performance/performanceFlags'
import type { RailDescriptor } from '../schemas/descriptor/rail'
import { Morphing } from '../tiles/previews/Morphing'
import { PlayerTile } from '../tiles/previews/PlayerTile'
import { Rectangle } from '../tiles/Rectangle'
import { Round } from '../tiles/Round'
import { getRailSizing } from '../tiles/railSizing'
import { Square } from '../tiles/Square'
import type { TileProps } from '../tiles/tileProps'
import { Widescreen } from '../tiles/Widescreen'
import { isRichKind, listTypeOf } from './railElements'
import { podcastCard, richTiles } from './special/lazyRails'

/** What the top of a page may need. A kind that is neither here nor rich is drawn, sized and spaced as "Widescreen". */
const TILES: Readonly<Record<string, ComponentType<TileProps>>> = {
  Widescreen,
  Square,
  Round,
  Rectangle,
  Player: PlayerTile,
  Morphing,
}

/** The caller waits for the code of a rich kind. */
export function useTileOf(kind: string): ComponentType<TileProps> {
  if (kind === 'InteractiveCard') return podcastCard.read().InteractiveCard
  return isRichKind(kind) ? richTiles.read().RICH_TILES[kind] : (TILES[kind] ?? Widescreen)
}

/** Tiles that unfold are too much for a slow device. */
function drawnKindOf(railType: string): string {
  const isTooHeavy = railType === 'Morphing' && !getPerfFlags().tileMorphing
  return (Object.hasOwn(TILES, railType) || isRichKind(railType)) && !isTooHeavy ? railType : 'Widescreen'
}

/** A top ten has the shape of what it ranks: posters for films, squares for channels and music. */
function top10TileType(styling: RailDescriptor): string {
  const type = listTypeOf(styling)
  return hasContentAdapter(type) ? getContentAdapter(type).uiConfig.top10TileShape : 'Widescreen'
}

function sizingOf(drawnKind: string, styling: RailDescriptor, screenName: string) {
  if (drawnKind !== 'Top10') return getRailSizing({ styling, railsType: drawnKind, screenName }).tileSizing
  const withoutTexts = { ...styling, texts: undefined }
  return getRailSizing({ styling: withoutTexts, railsType: top10TileType(styling), screenName }).tileSizing
}

/** All tiles of a rail share one sizing: their styles are kept by its identity. */
export function useRailSizing(railType: string, styling: RailDescriptor, screenName: string) {
  // What is on screen keeps its form when the device turns out to be slow.
  const [drawnKind] = useState(() => drawnKindOf(railType))
  const { width } = useRealDimensions()
  // biome-ignore lint/correctness/useExhaustiveDependencies: a tablet that is turned has tiles of another size
  const sizing = useMemo(() => sizingOf(drawnKind, styling, screenName), [styling, drawnKind, screenName, width])
  return { drawnKind, sizing }
}

export function useRailTiles(railType: string, styling: RailDescriptor, screenName: string) {
  const { drawnKind, sizing } = useRailSizing(railType, styling, screenName)
  return { Tile: useTileOf(drawnKind), drawnKind, sizing }
}
