import { act } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { authStore } from '../../../base/app/stores/authStore'
import { contentStore } from '../../../base/app/stores/contentStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { type PayPerViewState, usePayPerView } from './usePayPerView'

const purchasesRead = vi.hoisted(() => ({ finish: () => {} }))
vi.mock('../../../services/commerce/refreshPurchases', () => ({
  refreshPurchases: () => new Promise<void>(resolve => (purchasesRead.finish = resolve)),
}))
vi.mock('../../../services/commerce/wallet', () => ({ refreshWallet: async () => {} }))
vi.mock('../../../services/commerce/purchase', () => ({
  hasOpenOrder: () => false,
  purchase: () => new Promise(() => {}),
}))

const data = { _id: 'one', _contentType: 'Movies' } as ContentItem
registerAdapters()

let offer: PayPerViewState
function Offer({ startContent }: { startContent: () => void }) {
  offer = usePayPerView({ data, startContent, onClose() {} })
  return null
}

test.each([
  ['is open', true],
  ['has had a press', false],
  ['was closed', false],
])('an offer that %s starts its title after a purchase on another device: %s', async (state, starts) => {
  profileStore.getState().setAllProfiles({ devices: [], payperview: {} })
  const startContent = vi.fn()
  const close = mount(<Offer startContent={startContent} />)
  if (state.includes('press')) act(() => offer.submit('rental'))
  if (state.includes('closed')) close()
  const payperview = { movies: [{ content: data, ppv_start: 1, ppv_end: 9e9 }] }
  profileStore.getState().setAllProfiles({ devices: [], payperview })
  await act(async () => purchasesRead.finish())
  expect(startContent).toHaveBeenCalledTimes(starts ? 1 : 0)
})

test('a page with an outdated item offers the current price and rental period of the catalogue', async () => {
  authStore.setState({ user: { customer: { billing_currency: 'EUR' } } })
  const rule = { access_type: 'Hour', access_length: 24 }
  const payperview = { rule, currencies: [{ iso3: 'EUR', credits_rented: 4 }] }
  await contentStore.getState().setBundlesByConfig('Movies', { categories: [{ movies: [{ ...data, payperview }] }] })
  const close = mount(<Offer startContent={() => {}} />)
  expect(offer).toMatchObject({ rule, rentPrice: 4 })
  close()
})
