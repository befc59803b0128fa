// What screens and players of each content type work on: the item, its place in the list that is browsed, and the
// part of it that plays. A state belongs to the type, not to a page: a page writes its own item again on its return.
import type { ContentItem, ContentItemOf, ContentTypeName } from '../../schemas/contentItem'
import type { EpgChannel, EpgProgram } from '../../schemas/epg'

type OpenRecord = Record<string, unknown>

type ListPosition = {
  item: ContentItem | null
  // The place among the bundle's categories.
  categoryIndex: number
  // Counts in this very `itemList`.
  itemIndex: number
  itemList: ContentItem[]
}

// The members of a list in an item of a type: the episodes of a podcast, the songs of an album.
type Child<Type extends ContentTypeName, Key extends keyof ContentItemOf<Type>> = Member<ContentItemOf<Type>[Key]>
type Member<List> = NonNullable<List> extends readonly (infer One)[] ? One : never

type Season = Child<'Series', 'seasons'>

type SubItemPosition<SubItem> = {
  subItems: SubItem[]
  subItem: SubItem | null
  subItemIndex: number
  // What plays next, as the player's queue knows it.
  queue?: unknown
}

// Set by a shuffled start, taken once by the player.
type Shuffled = { launchedShuffled?: boolean }

type ProgramPosition = {
  program: EpgProgram | null
  // -1 when nothing is on air.
  programIndex: number
  programList: EpgProgram[]
}

export type ContentNavigation = {
  channelNav: ListPosition & ProgramPosition & { programListIndex: number }
  camNav: ListPosition & ProgramPosition
  radioNav: ListPosition & ProgramPosition
  movieNav: ListPosition
  contributorNav: { item: OpenRecord | null; source: string | null }
  shortNav: ListPosition
  verticalsNav: ListPosition & { browseType: 'single' | 'series'; playMode?: 'feed' | 'single' }
  gameNav: ListPosition
  courseNav: ListPosition & SubItemPosition<Child<'Courses', 'lessons'>>
  seriesNav: ListPosition &
    SubItemPosition<Member<Season['episodes']>> & {
      seasons: Season[]
      season: Season | null
      /** Counts in the full list of seasons, never in a filtered one. */
      seasonCategoryIndex: number
    }
  podcastNav: ListPosition & SubItemPosition<Child<'Podcasts', 'episodes'>>
  albumNav: ListPosition & Partial<SubItemPosition<Child<'Albums', 'songs'>>> & Shuffled
  recordingNav: ListPosition & { program: EpgProgram | null; channel: EpgChannel | null; programIndex: number }
  feedNav: ListPosition & SubItemPosition<OpenRecord> & { parsedFeed?: unknown }
  audiobookNav: ListPosition & SubItemPosition<Child<'Audiobooks', 'chapters'>>
  /** The viewer's own playlists; those of the catalogue are in `playlistsNav`. */
  playlistNav: Shuffled & {
    playlistId: string | null
    playlist: OpenRecord | null
    selectedKind: 'audio' | 'video'
    queue?: unknown
  }
  playlistsNav: ListPosition & Partial<SubItemPosition<Child<'Playlists', 'items'>>> & Shuffled
}

const list: ListPosition = { item: null, categoryIndex: 0, itemIndex: 0, itemList: [] }
const subItems: SubItemPosition<never> = { subItems: [], subItem: null, subItemIndex: 0 }
const programs: ProgramPosition = { program: null, programIndex: 0, programList: [] }

export const initialNavigation: ContentNavigation = {
  channelNav: { ...list, ...programs, programListIndex: 0 },
  camNav: { ...list, ...programs },
  radioNav: { ...list, ...programs },
  movieNav: list,
  contributorNav: { item: null, source: null },
  shortNav: list,
  verticalsNav: { ...list, browseType: 'single' },
  gameNav: list,
  courseNav: { ...list, ...subItems },
  seriesNav: { ...list, ...subItems, seasons: [], season: null, seasonCategoryIndex: 0 },
  podcastNav: { ...list, ...subItems },
  albumNav: list,
  recordingNav: { ...list, program: null, channel: null, programIndex: 0 },
  feedNav: { ...list, ...subItems },
  audiobookNav: { ...list, ...subItems },
  playlistNav: { playlistId: null, playlist: null, selectedKind: 'audio' },
  playlistsNav: list,
}
