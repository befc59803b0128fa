import { expect, test, vi } from 'vitest'
import { mount } from '../../../base/app/mount.fixture'
import { RouteContext } from '../../../base/app/routes/page'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { NetworkContext } from '../../../services/content/connection/network'
import { files, stubStorage } from '../../../services/content/storage.fixture'
import { setRecommendations } from '../../../services/profiles/recommendationCounts'
import { useDetailsSharedValues } from './useDetailsSharedValues'

vi.mock('../../../services/profiles/recommendationCounts')

const shown = vi.fn()
function Page() {
  if (useDetailsSharedValues('f', 'Movie').title) shown()
  return null
}

test('a page that is remounted for a resized window counts its title for recommendations once', async () => {
  registerAdapters()
  stubStorage()
  files.set('movies/details/f_details.json', { _id: 'f', name: 'Ferry' })
  const route = { key: 'page', name: 'Movie' }
  for (let size = 1; size <= 2; size++) {
    const close = mount(
      <NetworkContext value={{ connected: true } as never}>
        <RouteContext value={route}>
          <Page />
        </RouteContext>
      </NetworkContext>,
    )
    shown.mockClear()
    await vi.waitFor(() => expect(shown).toHaveBeenCalled())
    close()
  }
  expect(setRecommendations).toHaveBeenCalledOnce()
})
