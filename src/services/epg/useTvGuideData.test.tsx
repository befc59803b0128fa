import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { LayoutVersionProvider } from '../../base/app/layout/windowDimensions'
import { mount } from '../../base/app/mount.fixture'
import { RouteContext } from '../../base/app/routes/page'
import { appStore } from '../../base/app/stores/appStore'
import { authStore } from '../../base/app/stores/authStore'
import { setCategories } from '../../base/app/stores/catalogue.fixture'
import { contentStore } from '../../base/app/stores/contentStore'
import { epgStore } from '../../base/app/stores/epgStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { setTranslations } from '../../base/app/texts/texts'
import { type TvGuideData, useTvGuideData } from './useTvGuideData'

vi.mock('../content/guide/epgBundles', () => ({
  refreshTodaysGuide: async () => true,
  getEpgDataOtherDate: async () => true,
}))

const LEVELS = ['Kids (all)', 'Adults 18+']

let guide: TvGuideData
function Guide() {
  guide = useTvGuideData()
  return null
}
const rows = () => guide.data.map(({ i }) => i).join()

async function open(key: string, route = { key, name: 'TV Guide' }) {
  const close = mount(
    <RouteContext value={route}>
      <Guide />
    </RouteContext>,
  )
  await act(async () => {})
  return { close, remount: () => open(key, route) }
}

const ofAge = (index: number) => ({ profiles: [{ id: 'one', parental: { index } }] }) as never

const news = { category_id: 'news', items: [{ _id: 'news' }] }
const all = {
  category_id: 'all',
  items: [{ _id: 'news' }, { _id: 'late', parental: { ratings: [{ iso3: 'NLD', rating: '18' }] } }],
}

beforeEach(async () => {
  const ratings = LEVELS.map((type, at) => ({ name: String(18 * at), type }))
  appStore.getState().setApplication({ settings: { agerating: { ratings } } } as never)
  authStore.setState({ user: { customer: { billing_country: 'NLD' } } as never })
  profileStore.setState({ selectedProfileId: 'one' })
  profileStore.getState().setProfileStripped({ id: 'one' } as never)
  profileStore.getState().setAllProfiles(ofAge(4))
  setCategories('Channels', [news, all])
  contentStore.getState().setChannelNav({ categoryIndex: 1 })
  epgStore.getState().setEpgTv([{ i: 'news' }, { i: 'late' }])
})

test("an open guide hides channels above the profile's age once another device has lowered that age", async () => {
  await open('one')
  expect(rows()).toBe('news,late')
  act(() => profileStore.getState().setAllProfiles(ofAge(0)))
  expect(rows()).toBe('news')
})

test('an open guide stays in its category when another device inserts one before it', async () => {
  await open('two')
  const customCategory = { customName: 'Mine', items: [{ _id: 'news' }] }
  act(() => setCategories('Channels', [customCategory, news, all]))
  expect([guide.selectedCategoryIndex, rows()]).toEqual([2, 'news,late'])
})

test('translations that load after the guide appear in it', async () => {
  const setTexts = (all_genres: string, no_program_data: string) =>
    setTranslations([{ language: 'English', translations: { all_genres, no_program_data } }])
  setTexts('', '')
  mount(
    <LayoutVersionProvider>
      <Guide />
    </LayoutVersionProvider>,
  )
  await act(async () => {})
  act(() => setTexts('All genres', 'Nothing is known'))
  expect([guide.genres[0], guide.normalizedData[0]?.programs[0]?.title]).toEqual(['All genres', 'Nothing is known'])
})

test("a guide that remounts when a tablet is rotated keeps the viewer's selections", async () => {
  const { close, remount } = await open('three')
  const selections = () => [guide.offsetDay, guide.selectedCategoryIndex, guide.searchValue]
  await act(async () => {
    guide.onSelectDate(guide.dates[1]!.date)
    guide.onSelectCategory('', 0)
    guide.setSearchValue('late')
  })
  close()
  await remount()
  expect(selections()).toEqual([1, 0, 'late'])
  await open('four')
  expect(selections()).toEqual([0, 0, ''])
})
