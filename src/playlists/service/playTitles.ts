// Plays the units of several titles as one queue. It waits only for the title that it begins with: the others join the
// queue while it plays.
import { withTimeout } from '../../app/requests/withTimeout'
import { contentStore } from '../../app/stores/contentStore'
import { profileStore } from '../../app/stores/profileStore'
import { audioStore } from '../../audio/service/audioStore'
import { shuffleArray } from '../../content/adapters/audio/subItems'
import { awaitUnlessSuperseded } from '../../content/playback/miniPlayerPress'
import type { PlaybackQueue } from '../../content/playback/PlaybackQueue'
import { buildPlaylistQueue } from '../../content/playback/queueBuilders'
import { dedupeFlatById, type PlaylistUnit } from './hydration'

/** The units of each, as soon as they are known. */
type Titles = readonly Promise<PlaylistUnit[]>[]

/** Without a unit to begin with, the first that can play begins; shuffled, it may be any. */
export type StartOptions = { startUnitId?: string; shuffle?: boolean }

/** Titles that come within this time come together. */
const TOGETHER_MS = 1000

type Find = (units: PlaylistUnit[]) => PlaylistUnit | undefined

/** What is found in the first title that comes with it; nothing when none does. */
const findSoonest = (titles: Titles, find: Find) =>
  new Promise<PlaylistUnit | undefined>(resolve => {
    const looks = titles.map(async title => {
      const unit = find(await title)
      if (unit) resolve(unit)
    })
    void Promise.all(looks).then(() => resolve(undefined))
  })

const firstPlayable: Find = units => buildPlaylistQueue(units).firstPlayable()?.item

async function findFirst(titles: Titles, { startUnitId, shuffle }: StartOptions): Promise<PlaylistUnit | undefined> {
  const pressed = startUnitId && (await findSoonest(titles, units => units.find(({ id }) => id === startUnitId)))
  if (pressed) return pressed
  if (shuffle) {
    await withTimeout(Promise.all(titles), TOGETHER_MS)
    const any = await findSoonest(shuffleArray(titles), units => firstPlayable(shuffleArray(units)))
    if (any) return any
  }
  for (const title of titles) {
    const unit = firstPlayable(await title)
    if (unit) return unit
  }
  // What isn't paid for has an offer.
  return (await Promise.all(titles)).flat()[0]
}

const currentProfileId = () => profileStore.getState().profileStripped?.id

/** Ends once all titles are in the queue. One that is overtaken or finds nothing to play ends silently. */
export async function playTitles(
  titles: Titles,
  options: StartOptions,
  open: (queue: PlaybackQueue<PlaylistUnit>) => void,
): Promise<void> {
  const profileId = currentProfileId()
  // Those that are still to come leave a gap, which `flat` passes over.
  const known: PlaylistUnit[][] = []
  const all = Promise.all(
    titles.map(async (title, at) => {
      known[at] = await title
    }),
  )
  const first = await awaitUnlessSuperseded(findFirst(titles, options))
  if (!first || first === 'overtaken' || currentProfileId() !== profileId) return

  const queue = buildPlaylistQueue([first])
  const grow = () => {
    const units = dedupeFlatById(known.flat())
    const before = queue.entries().map(({ id }) => id)
    if (units.length === before.length) return
    queue.growTo(buildPlaylistQueue(units))
    const { contentState, isShuffled } = audioStore.getState()
    const isHeard = contentState?.queue === queue
    if (isHeard ? isShuffled : options.shuffle) {
      queue.setOrder([...new Set([...before, ...shuffleArray(units.map(({ id }) => id))])])
    }
    // The queue changes in place: new records tell that it did.
    if (isHeard) audioStore.setState({ contentState: { ...contentState } })
    contentStore.setState(({ playlistNav }) => ({ playlistNav: { ...playlistNav } }))
  }
  grow()
  open(queue)
  let isComplete: unknown
  while (!isComplete) {
    isComplete = await withTimeout(all, TOGETHER_MS)
    if (currentProfileId() !== profileId) return
    grow()
  }
}
