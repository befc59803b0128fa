// Leads a press on an item through the item's gates, one after the other.
import { checkAgeRating } from '../../base/app/items/ageRating'
import type { ContentItem } from '../../base/schemas/contentItem'
import { mustPayFor } from '../../services/commerce/entitlements'
import { findClosedGate, type GateChecks, type GateSequenceName } from '../../services/commerce/gateSequence'
import { markParentalApproved } from '../../services/player/parentalApproval'
import type { PressGates } from './usePressGates'

type GatedPress = {
  sequence: GateSequenceName
  gates: PressGates
  item: ContentItem
  /** The type of the item in its offer: a content type, "Program", or the name of a screen. */
  type: string
  /** Checks that replace the default checks of single gates. */
  isClosed?: GateChecks
  /** The item that is offered, if it isn't `item`. */
  offeredItem?: ContentItem
  /** The item that the parental code unlocks, if it isn't `item`. */
  unlockedItem?: ContentItem
}

/**
 * With the sequence "videoPage", `onPassed` isn't called after a purchase: the viewer has to press again. `hasCode`:
 * the parental code was entered for this press.
 */
export function passGates(press: GatedPress, onPassed: () => void, hasCode = false): void {
  const { sequence, gates, item, type, offeredItem = item, unlockedItem = item } = press
  const gate = findClosedGate(sequence, {
    upsell: () => Boolean(item.upsell),
    payment: () => mustPayFor(item),
    lock: () => checkAgeRating({ item, fromDetails: true }),
    ...press.isClosed,
    ...(hasCode && { lock: () => false }),
  })
  if (gate === 'upsell') gates.offerUpsell()
  else if (gate === 'lock') gates.askCode(() => passGates(press, onPassed, true), unlockedItem)
  else if (gate !== 'payment') onPassed()
  else if (sequence === 'videoPage') gates.offerPurchase(offeredItem, type)
  else {
    gates.offerPurchase(offeredItem, type, () => {
      // Restores the approval by the parental code, which the offer has cleared.
      if (hasCode) markParentalApproved(unlockedItem._id)
      // Doesn't offer again what the viewer has just paid for.
      passGates({ ...press, isClosed: { ...press.isClosed, payment: () => false } }, onPassed, hasCode)
    })
  }
}
