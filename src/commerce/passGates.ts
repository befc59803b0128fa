// The way of a press to its title: one gate after the other, in the order of the place where it was made.
import { checkAgeRating } from '../app/items/ageRating'
import { markParentalApproved } from '../player/service/parentalApproval'
import type { ContentItem } from '../schemas/contentItem'
import { mustPayFor } from './service/entitlements'
import { type ClosedGates, closedGate, type GateOrderKey } from './service/gateOrder'
import type { PressGates } from './usePressGates'

type GatedPress = {
  place: GateOrderKey
  gates: PressGates
  item: ContentItem
  /** What the offer calls the item. */
  type: string
  /** Where the place has rules of its own. */
  isClosed?: ClosedGates
  /** What is offered, if not `item`. */
  offered?: ContentItem
  /** Whose player doesn't ask for the code again, if not that of `item`. */
  unlocked?: ContentItem
}

/** After a purchase the press goes on, except on a video's page: that offers to play now. `hasCode`: it was just entered. */
export function passGates(press: GatedPress, goOn: () => void, hasCode = false): void {
  const { place, gates, item, type, offered = item, unlocked = item } = press
  const gate = closedGate(place, {
    upsell: () => Boolean(item.upsell),
    payment: () => mustPayFor(item),
    lock: () => checkAgeRating({ item, fromDetails: true }),
    ...press.isClosed,
    ...(hasCode && { lock: () => false }),
  })
  if (gate === 'upsell') gates.offerUpsell()
  else if (gate === 'lock') gates.askCode(() => passGates(press, goOn, true), unlocked)
  else if (gate !== 'payment') goOn()
  else if (place === 'videoPage') gates.offerPurchase(offered, type)
  else {
    gates.offerPurchase(offered, type, () => {
      // The offer has forgotten it.
      if (hasCode) markParentalApproved(unlocked._id)
      // What was paid for is never offered again by the same press.
      passGates({ ...press, isClosed: { ...press.isClosed, payment: () => false } }, goOn, hasCode)
    })
  }
}
