import { act } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { restoreSavedRoute, saveRoute } from '../../../base/app/lazyCode/savedRoute'
import { mount } from '../../../base/app/mount.fixture'
import { Navigation } from '../../../base/app/routes/navigation'
import type { Route } from '../../../base/app/routes/routeTree'
import { setCategories } from '../../../base/app/stores/catalogue.fixture'
import { epgStore } from '../../../base/app/stores/epgStore'
import { profileStore } from '../../../base/app/stores/profileStore'
import { registerAdapters } from '../../../services/content/adapters/registerAdapters'
import { useChannelDay } from './useChannelDay'

const stored = vi.hoisted(() => new Map<string, string>())
vi.mock('../../../base/host/stored/storage', () => ({
  browserStorage: {
    get: (key: string) => stored.get(key),
    set: (key: string, text: string) => void stored.set(key, text),
    remove: (key: string) => void stored.delete(key),
  },
}))

const guideOf = (day: number) => {
  const noon = new Date().setHours(12, 0, 0, 0) / 1000 + day * 86_400
  return [{ i: 'one', epg: [{ i: `${day}`, n: `News of day ${day}`, s: noon, e: noon + 600 }] }]
}
vi.mock('../../../services/content/guide/epgBundles', () => ({
  refreshTodaysGuide: async () => epgStore.getState().setEpgTv(guideOf(0)),
  getEpgDataOtherDate: async (day: number) => epgStore.getState().setEpgTvExtra(guideOf(day)),
}))

let shown: ReturnType<typeof useChannelDay>
function Page({ route: { params } }: { route: Route }) {
  shown = useChannelDay(params ?? {})
  return null
}
registerAdapters()

beforeEach(() => {
  const items = [{ _id: 'one', _contentType: 'Channels', name: 'One' }]
  setCategories('Channels', [{ category_id: 'all', items }])
  profileStore.setState({ selectedProfileId: 'anna' })
})

test.each([0, 1])(
  "if a tap on a channel loads a new version of the application, it still opens that channel's programmes of day %i",
  async offsetDay => {
    const params = { channel_id: 'one', offsetDay, channel_index: 0, screen: 'TV Guide', element: 'Guide' }
    const route = vi.spyOn(Navigation, 'getCurrentRoute').mockReturnValue({ key: 'asked', name: 'Programs', params })
    saveRoute()
    route.mockReturnValue({ key: 'home', name: 'Home' })
    const open = vi.spyOn(Navigation, 'push').mockReturnValue(undefined)
    restoreSavedRoute()

    const [name = '', given] = open.mock.lastCall ?? []
    mount(<Page route={{ key: 'new', name, params: given }} />)
    await act(async () => {})
    expect(shown).toMatchObject({ channel: { name: 'One' }, programs: [{ n: `News of day ${offsetDay}` }] })
  },
)
