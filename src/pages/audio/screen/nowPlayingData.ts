// The texts and images that player pages show of the playing unit.
import { getContentAdapter, hasContentAdapter } from '../../../base/app/items/contentAdapters'
import { getGenreLabel } from '../../../base/app/items/genres'
import { appStore } from '../../../base/app/stores/appStore'
import { getTranslation } from '../../../base/app/texts/texts'
import type { ContentItem } from '../../../base/schemas/contentItem'
import { getAudioTypeConfig, unitTypeOf } from '../../../services/audio/typeConfig'
import type { AudioContentState, AudioPlayerType, AudioUnit } from '../../../services/audio/types'
import { resolveAudioImage } from '../../../services/content/catalogue/audioImages'

export type NowPlayingData = {
  headerTitle: string
  title: string
  subTitle: string
  /** Empty if there is no cover. */
  image: string
  imageShape: 'square' | 'widescreen' | 'poster'
  genres: string[]
  hasVideo: boolean
}

export const episodeNumberText = (unit: AudioUnit | null | undefined): string =>
  unit?.number ? `${getTranslation('episode')} ${unit.number}` : ''

export const trackText = (artist: string | undefined, number: number | string): string =>
  `${artist ?? ''} | ${getTranslation('track')} ${number}`

/** The song's place on its album, also while the list is shuffled. */
export function albumTrackNumber({ item, subItem, subItemIndex = 0 }: AudioContentState): number {
  const songs: readonly { _id?: string }[] = item?.songs ?? []
  const index = songs.findIndex(({ _id }) => _id === subItem?._id)
  return (index < 0 ? subItemIndex : index) + 1
}

function subTitleOf(type: AudioPlayerType, state: AudioContentState): string | undefined {
  const { item, subItem, program } = state
  const unitType = unitTypeOf(type, state)
  switch (unitType) {
    case 'Podcasts':
      return episodeNumberText(subItem)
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
      return unitType satisfies never
  }
}

/** The arguments with which `resolveAudioImage` finds an image of the unit in `state`. */
export function audioImageRequest(type: AudioPlayerType, state: AudioContentState) {
  const unitType = unitTypeOf(type, state)
  const item = unitType === 'Audiobook' || unitType === 'Radio' ? undefined : state.subItem
  return { type: unitType, collection: state.item, item: item as Parameters<typeof resolveAudioImage>[0]['item'] }
}

const MAX_FEED_GENRES = 3

/** The genres of a feed are part of the feed, not of the catalogue. */
function genresOf(type: AudioPlayerType, { item, parsedFeed }: AudioContentState): string[] {
  if (type === 'Feed') return parsedFeed?.categories.slice(0, MAX_FEED_GENRES) ?? []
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
    hasVideo: unitTypeOf(type, state) === 'Podcasts' && Boolean(subItem?.streams?.video_url?.trim()),
  }
}

const DOWNLOADABLE_TYPES: readonly (string | undefined)[] = ['Podcasts', 'Albums', 'Audiobook']

/** The playing unit as the download button expects it, with the artwork of its collection. */
export function nowPlayingDownloadItem(type: AudioPlayerType | undefined, { item, subItem }: AudioContentState = {}) {
  const parentData = (DOWNLOADABLE_TYPES.includes(type) && item) || null
  if (!parentData || !subItem) return { parentData, currentDownloadItem: null }
  const currentDownloadItem = {
    ...subItem,
    images: parentData.images,
    translations: (type === 'Audiobook' ? subItem : parentData).translations,
    allow_downloads: subItem.streams?.allow_downloads,
  }
  return { parentData, currentDownloadItem }
}

/** The playing collection or station as an item for the profile's lists. */
export const nowPlayingCollectionItem = (type: AudioPlayerType | undefined, state: AudioContentState | undefined) =>
  type && state?.item
    ? ({ ...state.item, _contentType: getAudioTypeConfig(type, state).contentType } as ContentItem)
    : undefined

/** Identifies the playing audio for the remote's key that returns to the previous channel. */
export function getAudioSourceId(type: string, { item, subItemIndex }: AudioContentState): string {
  const prefix = hasContentAdapter(type) && getContentAdapter(type).uiConfig.audioSourcePrefix
  return prefix ? [prefix, item?._id, subItemIndex].filter(part => part !== undefined).join('-') : ''
}
