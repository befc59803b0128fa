// What must be bought before a press on a title can play it.
import type { PressTarget } from '../../base/app/items/adapterTypes'
import { navigateToDetailsPlays } from '../content/playback/playRules'
import { mustPayFor } from './entitlements'
import type { GateChecks } from './gateSequence'
import type { PricedItem } from './pricing'

type Pressed = PricedItem & { _id: string; _contentType?: string; upsell?: unknown }

/** The type of an item, as its offer names it. On a channel, the current programme is what is sold. */
export const purchaseTypeOf = ({ _contentType }: { _contentType: string }): string =>
  _contentType === 'Channels' ? 'Program' : _contentType

/**
 * The checks for `passGates` that decide whether a press leads to an offer. Only presses that would start playback are
 * stopped, because a details page checks its gates itself.
 */
export const directPlayGates = (item: Pressed, target: PressTarget): GateChecks => ({
  upsell: () => Boolean(item.upsell) && (target !== 'details' || navigateToDetailsPlays(item._contentType)),
  payment: () => target !== 'details' && mustPayFor(item),
})
