import { act } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { fetchContributorContent } from '../../../services/content/catalogue/search/search'
import { type ContributorContent, useContributorContent } from '../../../services/details/useContributorContent'
import { ContributorContentProvider } from './ContributorContentProvider'

vi.mock('../../../services/content/catalogue/search/search')

test("works of a person that couldn't be loaded offline are loaded when the network is back", async () => {
  const movies = [{ _id: 'm1' }] as never
  vi.mocked(fetchContributorContent)
    .mockRejectedValueOnce(new Error('offline'))
    .mockResolvedValue({ slots: { movies } })
  let shown: ContributorContent | undefined
  mount(
    <ContributorContentProvider name="Ann Bo">
      <Rails show={now => (shown = now)} />
    </ContributorContentProvider>,
  )
  await act(async () => {})
  expect(shown?.status).toBe('error')
  await act(async () => {
    Object.assign(window, { navigator: { onLine: true } })
    window.dispatchEvent(new Event('online'))
  })
  expect(shown).toEqual({ status: 'ready', slots: { movies } })
})

function Rails({ show }: { show: (content: ContributorContent) => void }) {
  show(useContributorContent())
  return null
}
