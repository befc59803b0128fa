// The code of these tiles is loaded together.
import type { ComponentType } from 'react'
import { Long } from '../../tiles/channels/Long'
import { Actor, Contributor } from '../../tiles/people/Contributor'
import { ContributorCard } from '../../tiles/people/ContributorCard'
import type { TileProps } from '../../tiles/props'
import { Banner } from '../../tiles/showcase/Banner'
import { Mixed } from '../../tiles/showcase/Mixed'
import { Promo } from '../../tiles/showcase/Promo'
import { Top10 } from '../../tiles/showcase/Top10'
import type { LazyTileKind } from '../elements'

export const LAZY_TILES: Record<LazyTileKind, ComponentType<TileProps>> = {
  Top10,
  Banner,
  Mixed,
  Promo,
  Long,
  Actor,
  Contributor,
  ContributorCard,
}
