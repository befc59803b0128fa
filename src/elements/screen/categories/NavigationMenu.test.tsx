import { act, type ReactNode } from 'react'
import { expect, test, vi } from 'vitest'
import { LayoutVersionProvider } from '../../../base/app/layout/windowDimensions'
import { mount } from '../../../base/app/mount.fixture'
import { RouteContext } from '../../../base/app/routes/page'
import { appStore } from '../../../base/app/stores/appStore'
import { authStore } from '../../../base/app/stores/authStore'
import { setCategories } from '../../../base/app/stores/catalogue.fixture'
import { profileStore } from '../../../base/app/stores/profileStore'
import { setTranslations } from '../../../base/app/texts/texts'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { useGenreEntries } from '../../rails/special/useGenreEntries'
import type { NavigationMenuEntry } from './categoryEntries'
import { NavigationMenu } from './NavigationMenu'

registerAdapters()

let pills = ''
vi.mock('./PillRow', () => ({
  PillRow({ entries }: { entries: readonly NavigationMenuEntry[] }) {
    pills = entries.map(({ label }) => label.name + label.length).join()
    return null
  },
}))
vi.mock('../../../kit/focus/primitives', async original => ({
  ...(await original<object>()),
  View: ({ children }: { children: ReactNode }) => children,
}))

let tiles = ''
const STYLING = { content: { list: { type: 'Movies' } } }
function Tiles() {
  tiles = useGenreEntries(STYLING)
    .map(({ category_id }) => category_id)
    .join()
  return null
}

const ofAge = (index: number) => ({ profiles: [{ id: 'one', parental: { index } }] }) as never

test("an open page removes categories for older viewers when another device lowers the profile's age level", () => {
  const ratings = ['Kids (all)', 'Adults 18+'].map((type, index) => ({ name: String(18 * index), type }))
  appStore.getState().setApplication({ settings: { agerating: { ratings } } } as never)
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } as never })
  profileStore.setState({ selectedProfileId: 'one' })
  profileStore.getState().setProfileStripped({ id: 'one' } as never)
  profileStore.getState().setAllProfiles(ofAge(4))
  const adult = { _id: 'adult', parental: { ratings: [{ iso3: 'NLD', rating: '18' }] } }
  const named = (category_id: string, items: object[]) => ({
    category_id,
    translations: [{ l: 'English', t: category_id }],
    items,
  })
  const categories = [named('all', [{ _id: 'tale' }, adult]), named('late', [adult])]
  setCategories('Movies', categories as never)

  mount(
    <RouteContext value={{ key: 'Movies-1', name: 'Movies' }}>
      <NavigationMenu styling={{}} />
      <Tiles />
    </RouteContext>,
  )
  expect([pills, tiles]).toEqual(['all (2),late (1)', 'all,late'])
  act(() => profileStore.getState().setAllProfiles(ofAge(0)))
  expect([pills, tiles]).toEqual(['all (1)', 'all'])
})

test('the categories of an open page change their names when translations load late', () => {
  const setFavoritesText = (favorites: string) =>
    setTranslations([{ language: 'English', translations: { favorites } }])
  setCategories('Movies', [{ category_id: 'own', categoryType: 'favorites', items: [] }] as never)
  setFavoritesText('Favorites')
  mount(
    <LayoutVersionProvider>
      <RouteContext value={{ key: 'Movies-1', name: 'Movies' }}>
        <NavigationMenu styling={{}} />
      </RouteContext>
    </LayoutVersionProvider>,
  )
  expect(pills).toBe('Favorites (0)')
  act(() => setFavoritesText('Favoriten'))
  expect(pills).toBe('Favoriten (0)')
})
