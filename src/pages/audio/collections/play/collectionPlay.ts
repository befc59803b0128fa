// Decides whether a whole collection can be played or shuffled, and starts it shuffled.
import type { AudioDetailConfig } from '../../../../base/app/items/adapterTypes'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { albumAdapter } from '../../../../services/content/adapters/audio/albumAdapter'
import { playlistsAdapter } from '../../../../services/content/adapters/audio/playlistsAdapter'

/**
 * Both keys are set on the buttons in `AudioCollectionActions` and looked up through the list
 * below, so the buttons and the list must keep using the same constants.
 */
export const AUDIO_COLLECTION_PLAY_FOCUS_KEY = 'collection-play'
export const AUDIO_COLLECTION_SHUFFLE_FOCUS_KEY = 'collection-shuffle'

/** The left arrow leads from the rows to the first of these elements that exists. */
export const AUDIO_LIST_NEXT_FOCUS_LEFT = [
  AUDIO_COLLECTION_PLAY_FOCUS_KEY,
  AUDIO_COLLECTION_SHUFFLE_FOCUS_KEY,
  'description-row',
  'side-menu',
]

export const SHUFFLE_ACTIVE_COLOR = 'green'

type Actions = AudioDetailConfig['collectionActions'] | undefined

/**
 * The comparison with `true` turns the undefined of missing actions into false.
 */
export const canShowCollectionPlay = (actions: Actions, itemCount: number): boolean =>
  itemCount > 0 && actions?.includes('play') === true

/**
 * Albums keep their tracks in `songs`, playlists of songs in `items`; anything else counts as
 * having none. Shuffling needs at least two tracks: one gives false, two give true.
 */
export function canShowCollectionShuffle(actions: Actions, { _contentType, kind, songs, items }: ContentItem): boolean {
  if (!actions?.includes('shuffle')) return false
  const tracks =
    _contentType === 'Albums' ? songs : _contentType === 'Playlists' && kind === 'songs' ? items : undefined
  return (tracks?.length ?? 0) > 1
}

/**
 * Covers the same two content types as `canShowCollectionShuffle` and does nothing for others. It
 * doesn't look at the number of tracks, which is the task of that check.
 */
export function shuffleCollection(collection: ContentItem): void {
  if (collection._contentType === 'Albums') albumAdapter.playShuffled(collection)
  else if (collection._contentType === 'Playlists') playlistsAdapter.playShuffled(collection)
}
