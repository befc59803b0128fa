import { useEffect, useState } from 'react'
import { useNetworkContext } from '../../services/content/connection/network'
import { ensurePlaylistParents } from '../../services/playlists/parentsCache'
import type { ResolvedPlaylist } from '../../services/playlists/playlists'

/** Loads the titles in the playlists. The returned number changes as they load, which can alter covers and counts. */
export function usePlaylistParents(playlists: readonly ResolvedPlaylist[]): number {
  const { connected } = useNetworkContext()
  const [epoch, setEpoch] = useState(0)
  useEffect(() => {
    if (!connected) return
    let isCurrent = true
    // The first playlist is requested last, because the titles of the latest call lead the queue.
    for (const { items } of [...playlists].reverse()) {
      if (items.length > 0) void ensurePlaylistParents(items).then(() => isCurrent && setEpoch(last => last + 1))
    }
    return () => {
      isCurrent = false
    }
  }, [playlists, connected])
  return epoch
}
