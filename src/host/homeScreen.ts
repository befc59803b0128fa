// The rows that a television's home screen keeps of an application. A web page has none: a test brings this stand-in,
// which keeps its rows over a reload, reads them, and starts the application from them.
import { createListeners } from './listeners'
import { browserStorage } from './stored/storage'
import { testSwitch } from './testSwitch'

/** An entry as it is read back. Its `intent_uri` carries what the application has given it under the name "extra". */
export type HomeScreenEntry = { _id: string; type?: number; intent_uri: string }

/** What the application gives with every entry, and gets back when the entry is opened. */
type Launchable = { paramsToActivity: string }

type Kept = Record<'rails' | 'tiles' | 'watchNext' | 'cards', (Record<string, unknown> & { _id: string })[]>

const STORED = 'homeScreen'

const read = (): Kept =>
  JSON.parse(browserStorage.get(STORED) ?? '{ "rails": [], "tiles": [], "watchNext": [], "cards": [] }')

let created = 0

function add(list: keyof Kept, record: object): string {
  const kept = read()
  const _id = `${Date.now()}-${++created}`
  browserStorage.set(STORED, JSON.stringify({ ...kept, [list]: [...kept[list], { ...record, _id }] }))
  return _id
}

function remove(list: keyof Kept, id: string): void {
  const kept = read()
  browserStorage.set(STORED, JSON.stringify({ ...kept, [list]: kept[list].filter(({ _id }) => _id !== id) }))
}

const withIntent = ({ paramsToActivity, ...entry }: Kept['tiles'][number]): HomeScreenEntry => ({
  ...entry,
  intent_uri: `intent:#Intent;action=android.intent.action.VIEW;S.extra=${encodeURIComponent(`${paramsToActivity}`)};end`,
})

const launches = createListeners<[launchParameters: string | null]>()

const controls = testSwitch('homeScreen', {
  /** Older home screens have cards in place of rows. */
  hasRails: true,
  /** What has started the application. */
  launching: null as string | null,
  kept: read,
  launch: (launchParameters: string) => launches.emit(launchParameters),
})

export const homeScreen = {
  supportsRails: async (): Promise<boolean> => controls.hasRails,
  getRailByName: async (name: string): Promise<{ _id: string } | undefined> =>
    read().rails.find(rail => rail.display_name === name),
  addRail: async (rail: { display_name: string }): Promise<string> => add('rails', rail),
  getProgramsInRail: async (railId: string): Promise<HomeScreenEntry[]> =>
    read()
      .tiles.filter(tile => tile.channel_id === railId)
      .map(withIntent),
  addTileToRail: async (tile: Launchable & { channel_id: string }): Promise<void> => void add('tiles', tile),
  deleteTile: async (id: string): Promise<void> => remove('tiles', id),
  getWatchNextTiles: async (): Promise<HomeScreenEntry[]> => read().watchNext.map(withIntent),
  addWatchNextTile: async (tile: Launchable): Promise<void> => void add('watchNext', tile),
  removeWatchNextTile: async (id: string): Promise<void> => remove('watchNext', id),
  getLegacyNotifications: async (): Promise<(Launchable & { id: string })[]> =>
    read().cards.map(({ _id, paramsToActivity }) => ({ id: _id, paramsToActivity: `${paramsToActivity}` })),
  addLegacyRecommendation: async (card: Launchable): Promise<void> => void add('cards', card),
  removeLegacyRecommendation: async (id: string): Promise<void> => remove('cards', id),
  /** Null when the application was started in another way. */
  getCurrentIntent: async (): Promise<string | null> => controls.launching,
  onIntentChange: launches.add,
}
