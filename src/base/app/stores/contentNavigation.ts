// The navigation state of each content type. The pages of a type share it, so its item may differ from that of the page
// in front.
import type { ContentItem, ContentItemOf, ContentTypeName } from '../../schemas/contentItem'
import type { EpgChannel, EpgProgram } from '../../schemas/epg'

type UnknownRecord = Record<string, unknown>

type ListSelection = {
  item: ContentItem | null
  // May be -1, because an opened item needn't belong to a category.
  categoryIndex: number
  itemIndex: number
  itemList: ContentItem[]
}

// A member of an item's list, such as an episode of a podcast or a song of an album.
type Child<Type extends ContentTypeName, Key extends keyof ContentItemOf<Type>> = Member<ContentItemOf<Type>[Key]>
type Member<List> = NonNullable<List> extends readonly (infer One)[] ? One : never

type Season = Child<'Series', 'seasons'>

type SubItemSelection<SubItem> = {
  subItems: SubItem[]
  subItem: SubItem | null
  subItemIndex: number
  // The player's queue.
  queue?: unknown
}

// Requests that playback starts shuffled.
type Shuffled = { launchedShuffled?: boolean }

type ProgramSelection = {
  program: EpgProgram | null
  // The programme's index in `programList` or in the file with its details, or 0 or -1 if the index isn't known.
  programIndex: number
  programList: EpgProgram[]
}

export type ContentNavigation = {
  channelNav: ListSelection & ProgramSelection
  camNav: ListSelection & ProgramSelection
  radioNav: ListSelection & ProgramSelection
  movieNav: ListSelection
  contributorNav: { item: UnknownRecord | null; source: string | null }
  shortNav: ListSelection
  verticalsNav: ListSelection & { browseType: 'single' | 'series'; playMode?: 'feed' | 'single' }
  gameNav: ListSelection
  courseNav: ListSelection & SubItemSelection<Child<'Courses', 'lessons'>>
  seriesNav: ListSelection &
    SubItemSelection<Member<Season['episodes']>> & {
      seasons: Season[]
      season: Season | null
      /** The index of the selected season. */
      seasonCategoryIndex: number
    }
  podcastNav: ListSelection & SubItemSelection<Child<'Podcasts', 'episodes'>>
  albumNav: ListSelection & Partial<SubItemSelection<Child<'Albums', 'songs'>>> & Shuffled
  recordingNav: ListSelection & { program: EpgProgram | null; channel: EpgChannel | null; programIndex: number }
  feedNav: ListSelection & SubItemSelection<UnknownRecord> & { parsedFeed?: unknown }
  audiobookNav: ListSelection & SubItemSelection<Child<'Audiobooks', 'chapters'>>
  /** For the viewer's playlists and the albums of an artist, not for the operator's playlists. */
  playlistNav: Shuffled & {
    playlistId: string | null
    playlist: UnknownRecord | null
    selectedKind: 'audio' | 'video'
    queue?: unknown
  }
  playlistsNav: ListSelection & Partial<SubItemSelection<Child<'Playlists', 'items'>>> & Shuffled
}

const list: ListSelection = { item: null, categoryIndex: 0, itemIndex: 0, itemList: [] }
const subItems: SubItemSelection<never> = { subItems: [], subItem: null, subItemIndex: 0 }
const programs: ProgramSelection = { program: null, programIndex: 0, programList: [] }

export const initialNavigation: ContentNavigation = {
  channelNav: { ...list, ...programs },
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
