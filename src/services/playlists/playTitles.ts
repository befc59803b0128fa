// Plays the units of several titles as one queue. Playback begins once a unit to start with is found, and titles that
// load later are added while it plays.
import { withTimeout } from '../../base/app/requests/withTimeout'
import { contentStore } from '../../base/app/stores/contentStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { audioStore } from '../audio/audioStore'
import { shuffleArray } from '../content/adapters/audio/subItems'
import { awaitUnlessSuperseded } from '../content/playback/miniPlayerPress'
import type { PlaybackQueue } from '../content/playback/PlaybackQueue'
import { buildPlaylistQueue } from '../content/playback/queueBuilders'
import { dedupeFlatById, type PlaylistUnit } from './hydration'

type Titles = readonly Promise<PlaylistUnit[]>[]

/** Without a `startUnitId`, playback starts with the first playable unit, or with a random one if shuffled. */
export type StartOptions = { startUnitId?: string; shuffle?: boolean }

/** Titles that load within this time are added to the queue together. */
const BATCH_MS = 1000

type Find = (units: PlaylistUnit[]) => PlaylistUnit | undefined

/** Resolves with the first unit that `find` returns for any title, or undefined if there is none. */
const findSoonest = (titles: Titles, find: Find) =>
  new Promise<PlaylistUnit | undefined>(resolve => {
    const searches = titles.map(async title => {
      const unit = find(await title)
      if (unit) resolve(unit)
    })
    void Promise.all(searches).then(() => resolve(undefined))
  })

const firstPlayable: Find = units => buildPlaylistQueue(units).firstPlayable()?.item

async function findFirst(titles: Titles, { startUnitId, shuffle }: StartOptions): Promise<PlaylistUnit | undefined> {
  const pressed = startUnitId && (await findSoonest(titles, units => units.find(({ id }) => id === startUnitId)))
  if (pressed) return pressed
  if (shuffle) {
    await withTimeout(Promise.all(titles), BATCH_MS)
    const randomUnit = await findSoonest(shuffleArray(titles), units => firstPlayable(shuffleArray(units)))
    if (randomUnit) return randomUnit
  }
  for (const title of titles) {
    const unit = firstPlayable(await title)
    if (unit) return unit
  }
  // If nothing is playable, the first unit is opened, because the viewer may have to buy it.
  return (await Promise.all(titles)).flat()[0]
}

const currentProfileId = () => profileStore.getState().profileStripped?.id

export async function playTitles(
  titles: Titles,
  options: StartOptions,
  open: (queue: PlaybackQueue<PlaylistUnit>) => void,
): Promise<void> {
  const profileId = currentProfileId()
  // Titles that haven't loaded leave holes in this array, which `flat` skips.
  const loaded: PlaylistUnit[][] = []
  const allLoaded = Promise.all(
    titles.map(async (title, index) => {
      loaded[index] = await title
    }),
  )
  const first = await awaitUnlessSuperseded(findFirst(titles, options))
  if (!first || first === 'overtaken' || currentProfileId() !== profileId) return

  const queue = buildPlaylistQueue([first])
  const extendQueue = () => {
    const units = dedupeFlatById(loaded.flat())
    const before = queue.entries().map(({ id }) => id)
    if (units.length === before.length) return
    queue.replaceEntries(buildPlaylistQueue(units))
    const { contentState, isShuffled } = audioStore.getState()
    const isPlaying = contentState?.queue === queue
    if (isPlaying ? isShuffled : options.shuffle) {
      queue.setOrder([...new Set([...before, ...shuffleArray(units.map(({ id }) => id))])])
    }
    // New objects in both stores notify their subscribers, because the queue itself is changed in place.
    if (isPlaying) audioStore.setState({ contentState: { ...contentState } })
    contentStore.setState(({ playlistNav }) => ({ playlistNav: { ...playlistNav } }))
  }
  extendQueue()
  open(queue)
  let isComplete: unknown
  while (!isComplete) {
    isComplete = await withTimeout(allLoaded, BATCH_MS)
    if (currentProfileId() !== profileId) return
    extendQueue()
  }
}
