import { expect, test, vi } from 'vitest'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { Navigation } from '../../../base/app/routes/navigation'
import { setCategories } from '../../../base/app/stores/catalogue.fixture'
import { contentStore } from '../../../base/app/stores/contentStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { heroActions } from './heroActions'

test('a short that is continued from a hero is followed by the other shorts of its category', () => {
  registerAdapters()
  const navigate = vi.spyOn(Navigation, 'navigate').mockImplementation(() => {})
  const short = (_id: string) => ({ _id, _contentType: 'Shorts', name: _id }) as ContentItem
  const shorts = getContentAdapter('Shorts')
  setCategories(shorts.type, [{ items: [short('a')] }, { items: [short('b'), short('c')] }])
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
