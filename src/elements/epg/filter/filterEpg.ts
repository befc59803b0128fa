import { getChannelBundles } from '../../../base/app/stores/contentStore'
import { epgStore } from '../../../base/app/stores/epgStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgChannel, EpgProgram } from '../../../base/schemas/epg'

/** A channel with one of its programmes. `index` is the programme's index in the channel's row of the guide. */
export type EpgFilterEntry = ContentItem & { program: EpgProgram & { index: number } }

type ChannelMap = ReadonlyMap<string | undefined, ContentItem>

/** Returns the genres in the programmes' `ge`, in the order in which they first appear. */
export const collectUniqueGenres = (guide: readonly EpgChannel[]): string[] => [
  ...new Set(guide.flatMap(({ epg = [] }) => epg.flatMap(({ ge = [] }) => ge))),
]

export function buildChannelMapFromCategories(categories: readonly { items?: readonly ContentItem[] }[]): ChannelMap {
  const channels = new Map<string, ContentItem>()
  for (const { items = [] } of categories)
    for (const item of items) if (!channels.has(item._id)) channels.set(item._id, item)
  return channels
}

/** Channels without a number come last. */
function compareChannels(one: EpgFilterEntry, other: EpgFilterEntry): number {
  const [a, b] = [Number(one.number ?? Number.NaN), Number(other.number ?? Number.NaN)]
  if (Number.isNaN(a) && Number.isNaN(b)) return String(one.number).localeCompare(String(other.number))
  if (Number.isNaN(a) || Number.isNaN(b)) return Number.isNaN(a) ? 1 : -1
  return a - b || Number(one.program.s ?? 0) - Number(other.program.s ?? 0)
}

/** Returns the programmes with one of these genres in `ge` that run between `from` and `to`, which are unix seconds. */
export function filterEpgPure(
  guide: readonly EpgChannel[],
  channels: ChannelMap,
  genres: readonly string[],
  from: number,
  to: number,
): EpgFilterEntry[] {
  const wanted = new Set(genres)
  const matches = ({ s, e, ge = [] }: EpgProgram) =>
    Number(s) < to && (Number(s) >= from || Number(e) > from) && ge.some(genre => wanted.has(genre))
  return guide
    .flatMap(({ i, epg = [] }) => {
      const channel = channels.get(i)
      if (!channel) return []
      return epg.flatMap((program, index) =>
        matches(program) ? ({ ...channel, program: { ...program, index } } as EpgFilterEntry) : [],
      )
    })
    .sort(compareChannels)
}

export const getUniqueTagsFromEpg = () => collectUniqueGenres(epgStore.getState().epgTv)

const buildChannelById = () => buildChannelMapFromCategories(getChannelBundles().categories)

export const filterEpgByCategoriesAndWindow = (genres: readonly string[], from: number, to: number) =>
  filterEpgPure(epgStore.getState().epgTv, buildChannelById(), genres, from, to)
