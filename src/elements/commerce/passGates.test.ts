import { expect, test } from 'vitest'
import type { ContentItem } from '../../base/schemas/contentItem'
import type { GateSequenceName } from '../../services/commerce/gateSequence'
import { consumeParentalApproval } from '../../services/player/parentalApproval'
import { passGates } from './passGates'

/** Returns the steps of a press, for a viewer who knows the parental code and pays. */
function press(sequence: GateSequenceName, fields: object): string {
  const price = { enable: true, currencies: [{ credits_rented: 2 }] }
  const item = { _id: 'm1', parental: { enabled: true }, payperview: price, ...fields } as unknown as ContentItem
  const steps: string[] = []
  const gates = {
    askCode(onPassed: () => void) {
      steps.push('code')
      onPassed()
    },
    offerUpsell: () => void steps.push('upsell'),
    offerPurchase(_: unknown, type: string, onBought?: () => void) {
      steps.push(`price of ${type}`)
      delete item.payperview
      onBought?.()
    },
  }
  passGates({ sequence: sequence, gates, item, type: 'it' }, () => steps.push('plays'))
  return steps.join(', ')
}

test.each<[GateSequenceName, string, string]>([
  ['tile', 'code, price of it, plays', 'code, upsell'],
  ['hero', 'price of it, plays', 'upsell'],
  ['videoPage', 'code, price of it', 'upsell'],
  ['collectionPage', 'price of it, code, plays', 'upsell'],
  ['podcastEpisode', 'code, plays', 'upsell'],
])(
  'a press on "%s": a locked title with a price leads to %s; one of a larger subscription to %s',
  (sequence, sold, outside) => {
    expect([press(sequence, {}), press(sequence, { upsell: true })]).toEqual([sold, outside])
  },
)

test('a code that was entered before the offer still counts after the purchase', () => {
  press('tile', {})
  expect(consumeParentalApproval('m1')).toBe(true)
})
