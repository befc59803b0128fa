// Decides whether a press on a title opens its page, plays it, or leads to an offer.
import type { PressBehavior } from '../../base/app/items/adapterTypes'
import { effectiveOpenMiniPlayer, effectivePlayDirectly, navigateToDetailsPlays } from '../content/playback/playRules'
import { mustPayFor } from './entitlements'
import type { GateChecks } from './gateSequence'
import type { PricedItem } from './pricing'

export type DirectPlayOutcome = { kind: 'upsell' | 'navigate' | 'ppv' | 'mini' | 'play' }

type Pressed = PricedItem & { _id: string; _contentType?: string; upsell?: unknown }

/** The type of an item, as its offer names it. On a channel, the current programme is what is sold. */
export const purchaseTypeOf = ({ _contentType }: { _contentType: string }): string =>
  _contentType === 'Channels' ? 'Program' : _contentType

/** Only presses that would start playback are stopped here, because a details page checks its gates itself. */
export function resolveDirectPlayOutcome(item: Pressed, styling: PressBehavior | undefined): DirectPlayOutcome {
  const type = item._contentType
  const opensMiniPlayer = effectiveOpenMiniPlayer(type, styling?.content?.open_mini_player)
  const playsDirectly = opensMiniPlayer || effectivePlayDirectly(type, styling?.content?.play_directly)
  if (item.upsell) return { kind: playsDirectly || navigateToDetailsPlays(type) ? 'upsell' : 'navigate' }
  if (!playsDirectly) return { kind: 'navigate' }
  if (mustPayFor(item)) return { kind: 'ppv' }
  return { kind: opensMiniPlayer ? 'mini' : 'play' }
}

/** The checks for `passGates` that decide whether a press leads to an offer. */
export function directPlayGates(item: Pressed, styling: PressBehavior | undefined): GateChecks {
  const leadsTo = (kind: DirectPlayOutcome['kind']) => () => resolveDirectPlayOutcome(item, styling).kind === kind
  return { upsell: leadsTo('upsell'), payment: leadsTo('ppv') }
}
