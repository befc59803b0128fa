import { act } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../../app/mount.fixture'
import { profileStore } from '../../app/stores/profileStore'
import { registerAdapters } from '../../content/adapters/registerAdapters'
import type { ContentItem } from '../../schemas/contentItem'
import { usePayPerView } from './usePayPerView'

const elsewhere = vi.hoisted(() => ({ answer: () => {} }))
vi.mock('../service/boughtElsewhere', () => ({
  noticePaymentElsewhere: () => new Promise<void>(resolve => (elsewhere.answer = resolve)),
}))
vi.mock('../service/wallet', () => ({ renewWallet: async () => {} }))
vi.mock('../service/purchase', () => ({ hasOpenOrder: () => false, purchase: () => new Promise(() => {}) }))

const data = { _id: 'one', _contentType: 'Movies' } as ContentItem
registerAdapters()

let submit = (_: 'rental') => {}
function Offer({ startContent }: { startContent: () => void }) {
  submit = usePayPerView({ data, startContent, onClose() {} }).submit
  return null
}

test.each([
  ['is only looked at', true],
  ['was answered by a press', false],
  ['was closed', false],
])(
  'a title that turns out to be paid for on another device starts from an offer that %s: %s',
  async (state, starts) => {
    profileStore.getState().setAllProfiles({ devices: [], payperview: {} })
    const startContent = vi.fn()
    const close = mount(<Offer startContent={startContent} />)
    if (state.includes('press')) act(() => submit('rental'))
    if (state.includes('closed')) close()
    const payperview = { movies: [{ content: data, ppv_start: 1, ppv_end: 9e9 }] }
    profileStore.getState().setAllProfiles({ devices: [], payperview })
    await act(async () => elsewhere.answer())
    expect(startContent).toHaveBeenCalledTimes(starts ? 1 : 0)
  },
)
