// Manages the text tracks of a stream: its own, and the side-loaded ones.
import { fetchWithTimeout } from '../../../base/app/requests/fetchWithTimeout'
import type { Cue, PlayerTrack, SideLoadedTrack } from './mediaTypes'
import type { Streaming } from './streaming'
import type { Subtitles } from './subtitles'

/** Above the ids that the streaming library gives to its tracks. */
const FIRST_SIDE_LOADED_UID = 10_000

async function fetchCues(src: string): Promise<Cue[] | undefined> {
  try {
    // The parser is loaded on demand, as it contains a large table of characters.
    const [response, { parseWebVtt }] = await Promise.all([fetchWithTimeout(src), import('./webVtt')])
    return response.ok ? parseWebVtt(await response.text()) : undefined
  } catch {
    return undefined
  }
}

export function createTextTracks(subtitles: Subtitles, streaming: () => Streaming | undefined, onChange: () => void) {
  let sideLoaded: PlayerTrack[] = []
  let shown: number | undefined

  // After a failure, the next call requests the file again.
  async function load(track: PlayerTrack): Promise<void> {
    track.cues ??= await fetchCues(track.src!)
    if (!sideLoaded.includes(track)) return
    if (shown === track.uid) subtitles.setCues(track.cues ?? [])
    else if (track.kind === 'metadata') onChange()
  }

  return {
    list: (): PlayerTrack[] => [...(streaming()?.textTracks() ?? []), ...sideLoaded],
    shown: () => shown,
    reset(tracks: readonly SideLoadedTrack[] = []): void {
      shown = undefined
      subtitles.setCues([])
      sideLoaded = tracks.map(({ src, kind, label, srclang, language }, at) => ({
        uid: FIRST_SIDE_LOADED_UID + at,
        language: srclang || language || '',
        src,
        kind,
        label,
      }))
    },
    /** Not part of `reset`, as thumbnails might delay the first frame. */
    loadThumbnails(): void {
      for (const track of sideLoaded) if (track.kind === 'metadata') void load(track)
    },
    /** If no track has this uid, forced subtitles are shown. */
    show(uid: number | undefined): void {
      const track = this.list().find(track => track.uid === uid && track.kind !== 'metadata')
      if (track?.uid === shown) return
      shown = track?.uid
      subtitles.setCues([])
      streaming()?.selectText(shown)
      if (track?.src) void load(track)
    },
  }
}
