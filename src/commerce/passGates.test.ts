import { expect, test } from 'vitest'
import { consumeParentalApproval } from '../player/service/parentalApproval'
import type { ContentItem } from '../schemas/contentItem'
import { passGates } from './passGates'
import type { GateOrderKey } from './service/gateOrder'

/** What a viewer meets who knows the code, and pays. */
function press(place: GateOrderKey, fields: object): string {
  const price = { enable: true, currencies: [{ credits_rented: 2 }] }
  const item = { _id: 'm1', parental: { enabled: true }, payperview: price, ...fields } as unknown as ContentItem
  const met: string[] = []
  const gates = {
    askCode(goOn: () => void) {
      met.push('code')
      goOn()
    },
    offerUpsell: () => void met.push('upsell'),
    offerPurchase(_: unknown, type: string, onBought?: () => void) {
      met.push(`price of ${type}`)
      delete item.payperview
      onBought?.()
    },
  }
  passGates({ place, gates, item, type: 'it' }, () => met.push('plays'))
  return met.join(', ')
}

test.each<[GateOrderKey, string, string]>([
  ['tile', 'code, price of it, plays', 'code, upsell'],
  ['hero', 'price of it, plays', 'upsell'],
  ['videoPage', 'code, price of it', 'upsell'],
  ['collectionPage', 'price of it, code, plays', 'upsell'],
  ['podcastEpisode', 'code, plays', 'upsell'],
])(
  'from the place "%s" a locked title with a price meets: %s; one of a larger subscription: %s',
  (place, sold, outside) => {
    expect([press(place, {}), press(place, { upsell: true })]).toEqual([sold, outside])
  },
)

test('a code that was entered before the offer still counts after the purchase', () => {
  press('tile', {})
  expect(consumeParentalApproval('m1')).toBe(true)
})
