// Reads the catalogue's records from data/catalogue.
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
  /** One of the descriptor's age ratings. */
  age?: string
  /** By default, the bundle of the title's type. */
  bundle?: string
  /** Playback requires the parental code. */
  locked?: boolean
  /** Credits for renting and for buying. */
  price?: [number, number]
  /** First and last day of the release window, counted from today. */
  days?: [number, number]
  ribbon?: 'new' | 'last chance' | Texts
  /** The image variants that exist, if some are missing. */
  pictures?: string[]
  /** `none`: the title has no trailer. `dead`: the URL of its trailer doesn't work. */
  trailer?: 'none' | 'dead'
  /** Its opening titles can be skipped. */
  intro?: true
  /** The stream requires a token of this scheme. */
  token?: TokenScheme
  /** Whether the title can be downloaded. */
  downloads?: boolean
}

interface ProducedRecord extends TitleRecord {
  year: number
  score: number
  studio: string
  provider?: string
  /** Roles by the actor's name. */
  cast: Record<string, string>
  director?: string
}

export interface FilmRecord extends ProducedRecord {
  minutes: number
  /** The index, from 1, at which the film is inserted into a category that also has films of another bundle. */
  number?: number
  advert?: boolean
  /** Deep link to another application that plays the film. */
  opens?: string
  /** Needs a DRM licence. */
  protected?: boolean
  /** Sent in the format of older editing systems. */
  oldForm?: boolean
}

export interface SeriesRecord extends ProducedRecord {
  /** Duration of an episode. */
  seconds: number
  seasons: { year: number; days?: [number, number]; episodes: Record<string, string> }[]
}

export interface ChannelRecord extends TitleRecord {
  clip: string
  pause?: false
  guide?: false
  lowLatency?: true
  /** Breaks in the schedule, each with its start and end. A day has one of them. */
  offAir?: [string, string][]
}

export interface ArtworkRecord extends TitleRecord {
  /** The genre in artwork.json that decides the style of the images. */
  look: string
}

export interface CollectionRecord extends ArtworkRecord {
  /** The artist, the host, the author or the teacher; for reels, the provider. */
  by: string
  /** Its songs, episodes, chapters or lessons. An episode with a clip is a video. */
  units: [name: string, seconds: number, text?: string, clip?: string][]
  /** The songs are sent as HLS streams instead of files. */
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
  /** The episodes in sequence. */
  units: [name: string, seconds: number, text?: string, deutsch?: string][]
  clip: string
  /** The German word for each tag. */
  tags: Record<string, string>
  /** By default, the application derives the kind from the number of episodes. */
  kind?: 'series' | 'short'
  /** The index, from 1, at which the reel is inserted into a category that also has reels of another bundle. */
  number?: number
}

export interface PlaylistRecord extends ArtworkRecord {
  /** Ids of songs, or of episodes. */
  entries: string[]
}

export interface StationRecord extends TitleRecord {
  /** With a tune, the station is an endless MP3 stream, otherwise an HLS stream. */
  tune?: string
  /** Names of the six shows, which are the same every day. */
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
  /** Sort position among the categories. */
  position?: number
  /** The clip of titles whose first genre this is, unless they have a clip of their own. */
  clip?: string
}

const readRecords = <T>(name: string): T =>
  JSON.parse(readFileSync(join(DATA_FOLDER, 'catalogue', `${name}.json`), 'utf8'))

export const films: FilmRecord[] = readRecords('films')
export const series: SeriesRecord[] = readRecords('series')
export const channels: ChannelRecord[] = readRecords('channels')
export const audio: Record<'albums' | 'podcasts' | 'audiobooks', CollectionRecord[]> & {
  playlists: PlaylistRecord[]
  radios: StationRecord[]
  cams: CamRecord[]
} = readRecords('audio')
export const feeds: FeedRecord[] = readRecords('feeds')
export const courses: CourseRecord[] = readRecords('courses')
export const shorts: ShortRecord[] = readRecords('shorts')
export const reels: ReelRecord[] = readRecords('reels')
export const games: ArtworkRecord[] = readRecords('games')
export const genres: Record<string, Genre> = readRecords('genres')
/** By genre and time of day: the programmes that a channel chooses from, and ids of films. */
export const programs: Record<string, Record<string, (Program | string)[]>> = readRecords('programmes')
/** Ids of titles, by the folder and the name of the list. */
export const lists: Record<string, Record<string, string[]>> = readRecords('lists')

/** Names of the cast and the director. Empty for titles without people, such as channels. */
export const peopleOf = ({ cast = {}, director }: Partial<ProducedRecord>) =>
  director ? [...Object.keys(cast), director] : Object.keys(cast)
