/*
 * Tells which collection the audio player is playing from and whether it plays shuffled.
 * `useNowPlayingCollection` reads this from the audio store, and `isCollectionShuffleActive`
 * compares the result with the collection of a page.
 */
import { type AudioState, useAudioStore } from '../../../../services/audio/audioStore'
import type { AudioPlayerType } from '../../../../services/audio/types'
import { playlistIdOf } from '../../../../services/playlists/playingPlaylist'

type NowPlayingCollection = {
  type: AudioPlayerType | undefined
  collectionId: string | undefined
  isShuffled: boolean
}

/** A viewer's playlist is identified by `playlistId`, because `item` is the collection of the playing entry. */
const resolveNowPlayingCollectionId = (
  type: AudioPlayerType | undefined,
  item: { _id: string } | null | undefined,
  playlistId: string | null | undefined,
): string | undefined => (type === 'Playlist' ? (playlistId ?? undefined) : item?._id)

const playingCollectionId = ({ type, contentState }: AudioState) =>
  resolveNowPlayingCollectionId(type, contentState?.item, playlistIdOf(contentState?.queue))

/**
 * Each selector picks a single value, and the object is put together outside the store. A selector
 * that built the object itself would return a new one on each call.
 */
export function useNowPlayingCollection(): NowPlayingCollection {
  const type = useAudioStore(state => state.type)
  const isShuffled = useAudioStore(state => state.isShuffled)
  const collectionId = useAudioStore(playingCollectionId)
  return { type, collectionId, isShuffled }
}

/**
 * An id is required, because two undefined ids would otherwise count as equal. The type must match
 * too, so an equal id of another type isn't enough.
 */
export const isCollectionShuffleActive = (
  nowPlaying: NowPlayingCollection,
  type: AudioPlayerType,
  collectionId: string | undefined,
): boolean =>
  nowPlaying.isShuffled && nowPlaying.type === type && Boolean(collectionId) && collectionId === nowPlaying.collectionId
