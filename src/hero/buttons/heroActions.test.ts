import { expect, test, vi } from 'vitest'
import { getContentAdapter } from '../../app/items/contentAdapters'
import { Navigation } from '../../app/routes/navigation'
import { contentStore } from '../../app/stores/contentStore'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import type { ContentItem } from '../../schemas/contentItem'
import { heroActions } from './heroActions'

test('a short that is continued from a hero is followed by the other shorts of its category', () => {
  registerAdapters()
  const navigate = vi.spyOn(Navigation, 'navigate').mockImplementation(() => {})
  const short = (_id: string) => ({ _id, _contentType: 'Shorts', name: _id }) as ContentItem
  const shorts = getContentAdapter('Shorts')
  shorts.setHydratedBundles({ categories: [{ items: [short('a')] }, { items: [short('b'), short('c')] }] })
  shorts.navigateToDetails(short('a'))

  const gates = { askCode: vi.fn(), offerUpsell: vi.fn(), offerPurchase: vi.fn() }
  heroActions({ content: { play_directly: true } }, gates).onPressContinue(short('c'))
  expect(navigate).toHaveBeenCalledWith('Short_Player', { startType: 'continue' })
  const { itemList, itemIndex } = contentStore.getState().shortNav
  expect([itemList.map(({ _id }) => _id), itemIndex]).toEqual([['b', 'c'], 1])
})

test('for a title outside the subscription, a hero offers the subscription instead of a purchase', () => {
  const gates = { askCode: vi.fn(), offerUpsell: vi.fn(), offerPurchase: vi.fn() }
  const { onPressPurchase } = heroActions({ content: {} }, gates)
  const film = { _id: 'm', _contentType: 'Movies', name: 'm' } as ContentItem
  onPressPurchase({ ...film, upsell: true } as ContentItem)
  expect([gates.offerUpsell, gates.offerPurchase].map(({ mock }) => mock.calls.length)).toEqual([1, 0])
  onPressPurchase(film)
  expect([gates.offerUpsell, gates.offerPurchase].map(({ mock }) => mock.calls.length)).toEqual([1, 1])
})
