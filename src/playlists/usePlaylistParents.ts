import { useEffect, useState } from 'react'
import { useNetworkContext } from '../content/connection/network'
import { ensurePlaylistParents } from './service/parentsCache'
import type { ResolvedPlaylist } from './service/playlists'

/** Loads what the playlists point to. The number rises whenever covers and counts may have changed by that. */
export function usePlaylistParents(playlists: readonly ResolvedPlaylist[]): number {
  const { connected } = useNetworkContext()
  const [epoch, setEpoch] = useState(0)
  useEffect(() => {
    if (!connected) return
    let isCurrent = true
    // What is asked for last comes first.
    for (const { items } of [...playlists].reverse()) {
      if (items.length > 0) void ensurePlaylistParents(items).then(() => isCurrent && setEpoch(last => last + 1))
    }
    return () => {
      isCurrent = false
    }
  }, [playlists, connected])
  return epoch
}
