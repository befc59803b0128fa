// What a press on a title leads to.
import type { PressBehavior } from '../../app/items/adapterTypes'
import {
  effectiveOpenMiniPlayer,
  effectivePlayDirectly,
  navigateToDetailsPlays,
} from '../../content/playback/playRules'
import { mustPayFor } from './entitlements'
import type { ClosedGates } from './gateOrder'
import type { Priced } from './pricing'

export type DirectPlayOutcome = { kind: 'upsell' | 'navigate' | 'ppv' | 'mini' | 'play' }

type Pressed = Priced & { _id: string; _contentType?: string; upsell?: unknown }

/** What its offer calls an item: of a channel it is the programme that is sold. */
export const purchaseTypeOf = ({ _contentType }: { _contentType: string }): string =>
  _contentType === 'Channels' ? 'Program' : _contentType

/** Only what would start playing is stopped here: a details page has gates of its own. */
export function resolveDirectPlayOutcome(item: Pressed, styling: PressBehavior | undefined): DirectPlayOutcome {
  const type = item._contentType
  const mini = effectiveOpenMiniPlayer(type, styling?.content?.open_mini_player)
  const direct = mini || effectivePlayDirectly(type, styling?.content?.play_directly)
  if (item.upsell) return { kind: direct || navigateToDetailsPlays(type) ? 'upsell' : 'navigate' }
  if (!direct) return { kind: 'navigate' }
  if (mustPayFor(item)) return { kind: 'ppv' }
  return { kind: mini ? 'mini' : 'play' }
}

/** What of an offer stands before the press. */
export function directPlayGates(item: Pressed, styling: PressBehavior | undefined): ClosedGates {
  const leadsTo = (kind: DirectPlayOutcome['kind']) => () => resolveDirectPlayOutcome(item, styling).kind === kind
  return { upsell: leadsTo('upsell'), payment: leadsTo('ppv') }
}
