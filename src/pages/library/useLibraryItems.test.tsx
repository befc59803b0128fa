import { act } from 'react'
import { expect, test, vi } from 'vitest'
import { mount } from '../../base/app/mount.fixture'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { registerAdapters } from '../../services/content/adapters/registerAdapters'
import { createVisibilityFilter } from '../../services/content/visibleItems'
import type { Section } from './sections'
import { useLibraryItems } from './useLibraryItems'

const film = (_id: string, rating: string) => ({ _id, name: _id, parental: { ratings: [{ iso3: 'NLD', rating }] } })
const movies = [film('m1', '16'), film('m2', 'AL')]
vi.mock('../../services/downloads/rails', () => ({
  formatDownloadsByContentType: async () => movies.filter(createVisibilityFilter()),
}))
vi.mock('../../services/content/connection/network', () => ({ useNetworkContext: () => ({ connected: true }) }))

let shown: (string | undefined)[] = []
function Page({ section }: { section: Section }) {
  shown = useLibraryItems(section, 'Movies').map(({ _id }) => _id)
  return null
}

test.each(['favorites', 'downloads'] as const)(
  'lowering the age level removes restricted titles from the %s',
  async section => {
    registerAdapters()
    const agerating = { ratings: [{ name: '16', type: 'Young Adults 16+' }] }
    appStore.getState().setApplication({ menus: [{ name: 'Movies' }], settings: { agerating } })
    authStore.setState({ user: { customer: { billing_country: 'NLD' } } })
    const setAgeLevel = (index: number) =>
      act(async () =>
        profileStore.setState(({ currentProfile }) => ({ currentProfile: { ...currentProfile, parental: { index } } })),
      )
    profileStore.setState({ currentProfile: { favorites: { movies } } as never })
    await setAgeLevel(4)
    await act(async () => void mount(<Page section={section} />))
    expect(shown).toEqual(['m1', 'm2'])
    await setAgeLevel(1)
    expect(shown).toEqual(['m2'])
  },
)
