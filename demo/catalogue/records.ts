// The catalogue as the editors keep it: one short record a title, in data/catalogue.
import { readFileSync } from 'node:fs'
import { join } from 'node:path'
import { DATA_FOLDER } from '../files'
import type { TokenScheme } from '../media/signedStreams'

/** Texts by language name. */
type Texts = Record<string, string>

export interface TitleRecord {
  id: string
  name: string
  text: string
  deutsch: string
  genres: string[]
  /** A rating of the descriptor. */
  age?: string
  /** Where it isn't the first bundle of its type. */
  bundle?: string
  /** Playing it asks for the parental code. */
  locked?: boolean
  /** Credits for renting and for buying. */
  price?: [number, number]
  /** First and last day on which it may be shown, counted from today. */
  days?: [number, number]
  ribbon?: 'new' | 'last chance' | Texts
  /** The pictures that it has, where some are missing. */
  pictures?: string[]
  /** Where it has no trailer, or one whose address leads nowhere. */
  trailer?: 'none' | 'dead'
  /** Its opening titles can be skipped. */
  intro?: true
  /** Its stream is answered only with a token of this scheme. */
  token?: TokenScheme
  /** Whether it may be kept for the time without a connection; of reels few may, of all others most. */
  downloads?: boolean
}

interface ProducedRecord extends TitleRecord {
  year: number
  score: number
  studio: string
  provider?: string
  /** Who plays whom. */
  cast: Record<string, string>
  director?: string
}

export interface FilmRecord extends ProducedRecord {
  minutes: number
  /** Its place in a category that another bundle began. */
  number?: number
  advert?: boolean
  /** Another application plays it. */
  opens?: string
  /** Needs a licence. */
  protected?: boolean
  /** Sent the way that older editing systems write it. */
  oldForm?: boolean
}

export interface SeriesRecord extends ProducedRecord {
  /** Length of an episode. */
  seconds: number
  seasons: { year: number; days?: [number, number]; episodes: Record<string, string> }[]
}

export interface ChannelRecord extends TitleRecord {
  clip: string
  pause?: false
  guide?: false
  lowLatency?: true
  /** Breaks in its programme, which take turns from day to day. */
  offAir?: [string, string][]
}

export interface ArtworkRecord extends TitleRecord {
  /** The genre of artwork.json in whose manner its pictures are drawn. */
  look: string
}

export interface CollectionRecord extends ArtworkRecord {
  /** The artist, the host, the author or the teacher. */
  by: string
  /** Its songs, episodes, chapters or lessons, oldest first. An episode with a clip is a video. */
  units: [name: string, seconds: number, text?: string, clip?: string][]
  /** Its songs are sent in pieces, and not as files. */
  streamed?: true
}

export interface CourseRecord extends CollectionRecord {
  clip: string
}

export interface ShortRecord extends TitleRecord {
  seconds: number
  studio: string
}

export interface ReelRecord extends Omit<CollectionRecord, 'units'> {
  /** Its episodes, first one first. */
  units: [name: string, seconds: number, text?: string, deutsch?: string][]
  clip: string
  /** The German word for each tag. */
  tags: Record<string, string>
  /** Where the number of its episodes doesn't tell. */
  kind?: 'series' | 'short'
  /** Its place in a category that another bundle began. */
  number?: number
}

export interface PlaylistRecord extends ArtworkRecord {
  /** Ids of songs, or of episodes. */
  entries: string[]
}

export interface StationRecord extends TitleRecord {
  /** With one it sends an endless plain stream, without one HLS. */
  tune?: string
  /** The same every day. */
  shows?: string[]
}

export interface CamRecord extends ArtworkRecord {
  clip: string
}

export interface FeedRecord extends ArtworkRecord {
  kind: 'Podcast' | 'Audio' | 'Video' | 'News' | 'Mixed'
}

export interface Program {
  name: string
  minutes: number
  text: string
  genre: string
  age?: string
  cast?: string[]
  director?: string
}

interface Genre {
  id: string
  deutsch: string
  /** Its place among the categories; those without one come last. */
  position?: number
  /** What its films look like. */
  clip?: string
}

const table = <T>(name: string): T => JSON.parse(readFileSync(join(DATA_FOLDER, 'catalogue', `${name}.json`), 'utf8'))

export const films: FilmRecord[] = table('films')
export const series: SeriesRecord[] = table('series')
export const channels: ChannelRecord[] = table('channels')
export const audio: Record<'albums' | 'podcasts' | 'audiobooks', CollectionRecord[]> & {
  playlists: PlaylistRecord[]
  radios: StationRecord[]
  cams: CamRecord[]
} = table('audio')
export const feeds: FeedRecord[] = table('feeds')
export const courses: CourseRecord[] = table('courses')
export const shorts: ShortRecord[] = table('shorts')
export const reels: ReelRecord[] = table('reels')
export const games: ArtworkRecord[] = table('games')
export const genres: Record<string, Genre> = table('genres')
/** What the channels of a genre show from a time of day on: programmes, and films by their ids. */
export const programs: Record<string, Record<string, (Program | string)[]>> = table('programmes')
/** Ids of titles, by the folder and the name of the list. */
export const lists: Record<string, Record<string, string[]>> = table('lists')

/** Cast and director; nobody for a channel. */
export const peopleOf = ({ cast = {}, director }: Partial<ProducedRecord>) =>
  director ? [...Object.keys(cast), director] : Object.keys(cast)
