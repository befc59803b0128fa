// A stand-in for the application's rows on a television's home screen, which stores them for tests.
import { createListeners } from './listeners'
import { browserStorage } from './stored/storage'
import { testSwitch } from './testSwitch'

/** `intent_uri` contains the application's own data, named "extra". */
export type HomeScreenEntry = { _id: string; type?: number; intent_uri: string }

/** Data that is returned when the viewer opens the entry. */
type Launchable = { paramsToActivity: string }

type StoredEntries = Record<'rails' | 'tiles' | 'watchNext' | 'cards', (Record<string, unknown> & { _id: string })[]>

const STORAGE_KEY = 'homeScreen'

const read = (): StoredEntries =>
  JSON.parse(browserStorage.get(STORAGE_KEY) ?? '{ "rails": [], "tiles": [], "watchNext": [], "cards": [] }')

let created = 0

function add(list: keyof StoredEntries, record: object): string {
  const stored = read()
  const _id = `${Date.now()}-${++created}`
  browserStorage.set(STORAGE_KEY, JSON.stringify({ ...stored, [list]: [...stored[list], { ...record, _id }] }))
  return _id
}

function remove(list: keyof StoredEntries, id: string): void {
  const stored = read()
  browserStorage.set(STORAGE_KEY, JSON.stringify({ ...stored, [list]: stored[list].filter(({ _id }) => _id !== id) }))
}

const withIntent = ({ paramsToActivity, ...entry }: StoredEntries['tiles'][number]): HomeScreenEntry => ({
  ...entry,
  intent_uri: `intent:#Intent;action=android.intent.action.VIEW;S.extra=${encodeURIComponent(`${paramsToActivity}`)};end`,
})

const launches = createListeners<[launchParameters: string | null]>()

const controls = testSwitch('homeScreen', {
  /** False simulates an older home screen, which has cards instead of rows. */
  hasRails: true,
  /** The launch parameters with which the application was started. */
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
  /** The launch parameters; null if the application wasn't started from the home screen. */
  getCurrentIntent: async (): Promise<string | null> => controls.launching,
  onIntentChange: launches.add,
}
