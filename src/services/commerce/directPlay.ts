// Determines what must be bought before a press on a title can play it.
import type { PressTarget } from '../../base/app/items/adapterTypes'
import { navigateToDetailsPlays } from '../content/playback/playRules'
import { mustPayFor } from './entitlements'
import type { GateChecks } from './gateSequence'
import type { PricedItem } from './pricing'

type Pressed = PricedItem & { _id: string; _contentType?: string; upsell?: unknown }

/** The name of an item's type in its offer. */
export const offeredTypeOf = ({ _contentType }: { _contentType: string }): string =>
  _contentType === 'Channels' ? 'Program' : _contentType

/** With the target "details", an item that has a details page leads to no offer: that page checks its gates itself. */
export const directPlayGates = (item: Pressed, target: PressTarget): GateChecks => ({
  upsell: () => Boolean(item.upsell) && (target !== 'details' || navigateToDetailsPlays(item._contentType)),
  payment: () => target !== 'details' && mustPayFor(item),
})
