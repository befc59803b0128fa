// What a player's screen says and shows of the unit that plays.
import { getContentAdapter, hasContentAdapter } from '../../app/items/contentAdapters'
import { getGenreLabel } from '../../app/items/genres'
import { appStore } from '../../app/stores/appStore'
import { getTranslation } from '../../app/texts/texts'
import { resolveAudioImage } from '../../content/catalogue/audioImages'
import type { ContentItem } from '../../schemas/contentItem'
import type { AudioContentState, AudioPlayerType, AudioUnit } from '../service/audioTypes'
import { effectiveType, kindOf } from '../service/kinds'

export type NowPlayingData = {
  headerTitle: string
  title: string
  subTitle: string
  /** Empty where there is no cover. */
  image: string
  imageShape: 'square' | 'widescreen' | 'poster'
  genres: string[]
  hasVideo: boolean
}

export const episodeText = (unit: AudioUnit | null | undefined): string =>
  unit?.number ? `${getTranslation('episode')} ${unit.number}` : ''

export const trackText = (artist: string | undefined, number: number | string): string =>
  `${artist ?? ''} | ${getTranslation('track')} ${number}`

/** The place of a song on its album, from 1, also while the list is shuffled. */
export function albumTrackNumber({ item, subItem, subItemIndex = 0 }: AudioContentState): number {
  const songs: readonly { _id?: string }[] = item?.songs ?? []
  const place = songs.findIndex(({ _id }) => _id === subItem?._id)
  return (place < 0 ? subItemIndex : place) + 1
}

function subTitleOf(type: AudioPlayerType, state: AudioContentState): string | undefined {
  const { item, subItem, program } = state
  const kind = effectiveType(type, state)
  switch (kind) {
    case 'Podcasts':
      return episodeText(subItem)
    case 'Radio':
      return program?.n || 'N/A'
    case 'Audiobook':
      return item?.author
    case 'Playlists':
      return subItem?.parent_name
    case 'Feed':
      return subItem?.title
    case 'Albums':
      if (type === 'Albums') return trackText(item?.artist, subItem?.number || albumTrackNumber(state))
      return item?.artist && subItem?.number ? trackText(item.artist, subItem.number) : item?.artist
    default:
      return kind satisfies never
  }
}

/** The kind and the records by which a picture of what plays is found. A book and a station have one for all. */
export function audioImageRequest(type: AudioPlayerType, state: AudioContentState) {
  const kind = effectiveType(type, state)
  const item = kind === 'Audiobook' || kind === 'Radio' ? undefined : state.subItem
  return { type: kind, collection: state.item, item: item as Parameters<typeof resolveAudioImage>[0]['item'] }
}

const MOST_GENRES_OF_FEED = 3

/** A feed brings its own. */
function genresOf(type: AudioPlayerType, { item, parsedFeed }: AudioContentState): string[] {
  if (type === 'Feed') return parsedFeed?.categories.slice(0, MOST_GENRES_OF_FEED) ?? []
  const genres: readonly unknown[] = item?.genres ?? []
  return genres.map(genre => getGenreLabel(genre, appStore.getState().selectedLanguage)).filter(Boolean)
}

export function nowPlayingData(
  type: AudioPlayerType | undefined,
  state: AudioContentState | undefined,
  coverWidth: number,
): NowPlayingData | undefined {
  if (!type || !state || (type === 'Playlist' && !(state.entryType && state.item))) return undefined
  const { item, subItem } = state
  const cover = resolveAudioImage({
    ...audioImageRequest(type, state),
    context: 'player-cover',
    width: Math.round(coverWidth),
  })
  return {
    headerTitle: item?.name ?? '',
    title: (type === 'Radio' || type === 'Feed' ? item : subItem)?.name ?? '',
    subTitle: subTitleOf(type, state) ?? '',
    image: cover.uri,
    imageShape: cover.nativeShape ?? cover.shape,
    genres: genresOf(type, state),
    hasVideo: effectiveType(type, state) === 'Podcasts' && Boolean(subItem?.streams?.video_url?.trim()),
  }
}

const HAS_UNITS_TO_KEEP: readonly (string | undefined)[] = ['Podcasts', 'Albums', 'Audiobook']

/** The unit as a download keeps it, with the pictures of its collection. */
export function nowPlayingDownload(type: AudioPlayerType | undefined, { item, subItem }: AudioContentState = {}) {
  const parentData = (HAS_UNITS_TO_KEEP.includes(type) && item) || null
  if (!parentData || !subItem) return { parentData, currentDownloadItem: null }
  const currentDownloadItem = {
    ...subItem,
    images: parentData.images,
    translations: (type === 'Audiobook' ? subItem : parentData).translations,
    allow_downloads: subItem.streams?.allow_downloads,
  }
  return { parentData, currentDownloadItem }
}

/** The collection that plays, as the profile's lists know it. */
export const nowPlayingCollectionItem = (type: AudioPlayerType | undefined, state: AudioContentState | undefined) =>
  type && state?.item ? ({ ...state.item, _contentType: kindOf(type, state).contentType } as ContentItem) : undefined

/** Empty for a viewer's playlist, which the last-channel key doesn't return to. */
export function getAudioSourceId(type: string, { item, subItemIndex }: AudioContentState): string {
  const prefix = hasContentAdapter(type) && getContentAdapter(type).uiConfig.audioSourcePrefix
  return prefix ? [prefix, item?._id, subItemIndex].filter(part => part !== undefined).join('-') : ''
}
