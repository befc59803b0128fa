// The options for one unit of a collection, besides playing it.

import type { AudioDetailConfig } from '../../../../base/app/items/adapterTypes'
import { checkAgeRating } from '../../../../base/app/items/ageRating'
import { getContentAdapter } from '../../../../base/app/items/contentAdapters'
import { s } from '../../../../base/app/layout/sizes'
import { isFeatureEnabled } from '../../../../base/app/operator/features'
import { appStore } from '../../../../base/app/stores/appStore'
import { profileStore } from '../../../../base/app/stores/profileStore'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import type { SaveTarget } from '../../../../elements/playlists/dialogs'
import type { ItemActionsHeader } from '../../../../kit/modals/itemActions/itemActions'
import { mustPayFor } from '../../../../services/commerce/entitlements'
import { podcastAdapter } from '../../../../services/content/adapters/audio/podcastAdapter'
import { hasPodcastEpisodeScreen } from '../../../../services/content/adapters/audio/podcastEpisodeScreen'
import { audioSlotShape, resolveAudioImage } from '../../../../services/content/catalogue/audioImages'
import { createVisibilityFilter } from '../../../../services/content/visibleItems'
import { isDownloadAvailable } from '../../../../services/downloads/availability'
import { downloadKeyForItem } from '../../../../services/downloads/cachedItems'
import { resolveTrailerSource, type Streams } from '../../../../services/player/addresses/platformStream'
import type { AudioListItem } from '../list/audioList'
import { buildAudioRowMeta } from '../rows/rowTexts'

/** `parent_id`: for an entry of an operator's playlist, the id of the album or podcast that contains it. */
export type CollectionUnit = AudioListItem & { type?: string; parent_id?: string }

/**
 * The functions for a row's options share this shape. Without a `config`, no button is allowed,
 * which leaves at most the favourites.
 */
export type AudioRowData = { item: CollectionUnit; collection: ContentItem; config: AudioDetailConfig | undefined }

type RowButton = AudioDetailConfig['buttons'][number]

const allowsRowButton = (config: AudioDetailConfig | undefined, name: RowButton): boolean =>
  config?.buttons.includes(name) ?? false

/** For the preview of a shared title: removes a unit's buttons, except for a trailer that needs no parental code. */
export function previewConfig(config: AudioDetailConfig, collection: ContentItem): AudioDetailConfig {
  // A result from `checkAgeRating` means that the code is required.
  const needsNoCode = !checkAgeRating({ item: collection, fromDetails: true })
  // Buttons such as 'playlist', 'trailer' and 'info' shrink to 'trailer', or to none if the code
  // is needed. The adapter's own configuration isn't changed, as this is a copy.
  return { ...config, buttons: config.buttons.filter(name => name === 'trailer' && needsNoCode) }
}

/** Favourites need a profile, in which they are stored. */
export const canUseFavorites = (): boolean =>
  isFeatureEnabled('favorites') && Boolean(profileStore.getState().currentProfile.id)

/** For an entry of an operator's playlist: the content type of the album or podcast that contains it. */
const sourceTypeOf = (entry: CollectionUnit) =>
  entry.type === 'song' ? 'Albums' : entry.type === 'episode' ? 'Podcasts' : undefined

/**
 * An entry of an operator's playlist needs its `parent_id`, because `buildAudioRowSavePayload`
 * uses it as the id of the saved target. Call this check first: the payload function itself falls
 * back to empty ids.
 */
export const canAddAudioRowToPlaylist = ({ item, collection, config }: AudioRowData): boolean =>
  isFeatureEnabled('playlists') &&
  allowsRowButton(config, 'playlist') &&
  (collection._contentType !== 'Playlists' || Boolean(item.parent_id)) &&
  !mustPayFor(collection)

export function buildAudioRowSavePayload(item: CollectionUnit, { _contentType, _id }: ContentItem): SaveTarget {
  // Outside a playlist, the collection on the page is itself the source, so its type and id are
  // used with the unit's `_id`.
  if (_contentType !== 'Playlists') return { type: _contentType, id: _id, subId: item._id } as SaveTarget
  const type = item.type === 'song' ? 'Albums' : 'Podcasts'
  // For song 's1' of album 'al', listed as 'pl-1', this gives the type 'Albums', the id 'al' and
  // the subId 's1'.
  return { type, id: item.parent_id ?? '', subId: item.item_id ?? '' } as SaveTarget
}

/** The unit in the form that the download functions expect. */
export const buildTrackMediaAsset = (item: CollectionUnit, collection: ContentItem) => ({
  ...item,
  _id: downloadKeyForItem(item),
  images: collection.images,
  translations: item.translations ?? collection.translations,
  allow_downloads: (item.streams as { allow_downloads?: unknown } | undefined)?.allow_downloads,
})

/**
 * Undefined if the button isn't configured or no trailer address can be resolved, so one check
 * covers both.
 */
export const trailerOfRow = ({ item, config }: AudioRowData): string | undefined =>
  allowsRowButton(config, 'trailer') ? resolveTrailerSource(item.streams as Streams | undefined) : undefined

/** Returns a function that opens the unit's page or, for an entry of a playlist, the page of its album or podcast. */
export function getInfoAction({ item, collection, config }: AudioRowData): (() => void) | undefined {
  if (!allowsRowButton(config, 'info')) return undefined
  // Playlist entries take a different path, since they belong to a collection other than the one
  // on the page.
  if (collection._contentType === 'Playlists') return playlistSourceOpener(item, collection)
  // Covers both a collection without episodes and a unit that isn't among them: the index is then
  // -1, where an array has no element, so `episode` is undefined and no action is offered.
  const index = collection.episodes?.findIndex(({ _id }) => _id === item._id) ?? -1
  const episode = collection.episodes?.[index]
  if (!episode || !hasPodcastEpisodeScreen(appStore.getState().application.screens)) return undefined
  // The position is passed along with the episode, so it has to be the one in
  // `collection.episodes`, not the one in a sorted or filtered list.
  return () => podcastAdapter.navigateToEpisodeDetails(collection, episode, index)
}

function playlistSourceOpener(entry: CollectionUnit, playlist: ContentItem): (() => void) | undefined {
  const type = sourceTypeOf(entry)
  const { parent_id: _id } = entry
  // Payment is checked for the playlist, through which the user reaches the entry, not for the
  // album or podcast.
  if (!type || !_id || mustPayFor(playlist)) return undefined
  const adapter = getContentAdapter(type)
  // A source that isn't in the loaded list is still opened, by its id alone.
  const source = adapter.getFlatList().get(_id) ?? ({ _id } as ContentItem)
  // Visibility is decided when the options are built, so a hidden source offers no action at all,
  // rather than one that fails when pressed.
  return createVisibilityFilter()(source) ? () => adapter.navigateToDetails(source) : undefined
}

/**
 * The configured button is only the first condition. The unit's own `allow_downloads`, which
 * `buildTrackMediaAsset` lifts out of its streams, is passed on with the collection and the
 * connection.
 */
export const canDownloadRow = ({ item, collection, config }: AudioRowData, connected: boolean): boolean =>
  allowsRowButton(config, 'download') &&
  isDownloadAvailable({
    mediaAsset: buildTrackMediaAsset(item, collection),
    mediaCollection: collection,
    connected,
  })

/**
 * Tells whether a menu would have anything to show. Favourites concern the collection and don't
 * depend on the row, so if they can be used, each row has options.
 */
export const hasAudioRowOptions = (row: AudioRowData, connected: boolean): boolean =>
  canUseFavorites() ||
  canAddAudioRowToPlaylist(row) ||
  canDownloadRow(row, connected) ||
  getInfoAction(row) !== undefined ||
  trailerOfRow(row) !== undefined

const IMAGE_WIDTH = 268

/**
 * The header's image and its fallback shape both use the 'list-tile' context, so they must be
 * changed together. An empty image address becomes undefined, and a unit without a name gets an
 * empty title.
 */
export function buildAudioRowSheetHeader({ item, collection, config }: AudioRowData, type: string): ItemActionsHeader {
  const image = resolveAudioImage({ type, context: 'list-tile', collection, item, width: s(IMAGE_WIDTH) })
  return {
    title: item.name ?? '',
    subtitle: buildAudioRowMeta(item, config?.subtitleField),
    imageUri: image.uri || undefined,
    imageShape: image.nativeShape ?? audioSlotShape(type, 'list-tile'),
  }
}
