// The text tracks of what plays, those of the stream and those beside it, and which of them shows.
import { fetchWithTimeout } from '../../../app/requests/fetchWithTimeout'
import type { Cue, PlayerTrack, SideLoadedTrack } from './mediaTypes'
import type { Streaming } from './streaming'
import type { Subtitles } from './subtitles'

/** Above the numbers that the streaming library gives to its own. */
const FIRST_SIDE_UID = 10_000

async function fetchCues(src: string): Promise<Cue[] | undefined> {
  try {
    // Knowing every entity takes more code than the first picture should wait for.
    const [response, { parseWebVtt }] = await Promise.all([fetchWithTimeout(src), import('./webVtt')])
    return response.ok ? parseWebVtt(await response.text()) : undefined
  } catch {
    return undefined
  }
}

export function createTextTracks(subtitles: Subtitles, streaming: () => Streaming | undefined, onChange: () => void) {
  let beside: PlayerTrack[] = []
  let shown: number | undefined

  // A file that fails is asked for again when it is chosen again.
  async function load(track: PlayerTrack): Promise<void> {
    track.cues ??= await fetchCues(track.src!)
    if (!beside.includes(track)) return
    if (shown === track.uid) subtitles.setCues(track.cues ?? [])
    else if (track.kind === 'metadata') onChange()
  }

  return {
    list: (): PlayerTrack[] => [...(streaming()?.textTracks() ?? []), ...beside],
    shown: () => shown,
    reset(tracks: readonly SideLoadedTrack[] = []): void {
      shown = undefined
      subtitles.setCues([])
      beside = tracks.map(({ src, kind, label, srclang, language }, at) => ({
        uid: FIRST_SIDE_UID + at,
        language: srclang || language || '',
        src,
        kind,
        label,
      }))
    },
    /** Apart from `reset`, so that the first frame doesn't wait behind them. */
    loadThumbnails(): void {
      for (const track of beside) if (track.kind === 'metadata') void load(track)
    },
    /** A number that no track has switches the text off. */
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
