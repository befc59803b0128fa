// Manages the text tracks of a stream: its own, and the side-loaded ones.
import { backoffDelay } from '../../../base/app/clocks/jitter'
import { createBackoff } from '../../../base/app/requests/backoff'
import { fetchWithTimeout, HttpError } from '../../../base/app/requests/fetchWithTimeout'
import { BAD_GATEWAY, isHtmlPage, meaningOfStatus, statusOfFile } from '../../../base/host/responseMeaning'
import type { Cue, PlayerTrack, SideLoadedTrack } from './mediaTypes'
import type { Streaming } from './streaming'
import type { Subtitles } from './subtitles'

/** Above the ids that the streaming library gives to its tracks. */
const FIRST_SIDE_LOADED_UID = 10_000

/** A file that the server has refused or lacked so often isn't requested again until its track is chosen again. */
const MAX_REFUSALS = 5

async function fetchCues(src: string): Promise<Cue[]> {
  // The parser is loaded on demand, as it contains a large table of characters.
  const [response, { parseWebVtt }] = await Promise.all([fetchWithTimeout(src), import('./webVtt')])
  const text = await response.text()
  // Some services label subtitles as HTML, so the label only counts for other content.
  const isSubtitles = /^WEBVTT|\d\s*-->/.test(text)
  const status = isHtmlPage(text) ? BAD_GATEWAY : isSubtitles ? response.status : statusOfFile(response)
  if (meaningOfStatus(status) !== 'ok') throw new HttpError(status)
  return parseWebVtt(text)
}

export function createTextTracks(subtitles: Subtitles, streaming: () => Streaming | undefined, onChange: () => void) {
  let sideLoaded: PlayerTrack[] = []
  let shown: number | undefined
  const loading = new Set<PlayerTrack>()

  const isThumbnails = ({ kind }: PlayerTrack) => kind === 'metadata'
  const isNeeded = (track: PlayerTrack) => sideLoaded.includes(track) && (isThumbnails(track) || track.uid === shown)

  /** Repeats a failed request as long as the track is needed. */
  async function loadCues(track: PlayerTrack): Promise<void> {
    const backoff = createBackoff(backoffDelay)
    for (let refusals = 0; !track.cues && isNeeded(track); ) {
      try {
        track.cues = await fetchCues(track.src!)
      } catch (error) {
        if (error instanceof HttpError && error.meaning !== 'outage') refusals += 1
        if (refusals === MAX_REFUSALS) break
        await backoff.pause()
      }
    }
    backoff.end()
  }

  async function load(track: PlayerTrack): Promise<void> {
    if (loading.has(track)) return
    loading.add(track)
    await loadCues(track)
    loading.delete(track)
    if (!track.cues || !isNeeded(track)) return
    if (isThumbnails(track)) onChange()
    else subtitles.setCues(track.cues)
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
      for (const track of sideLoaded) if (isThumbnails(track)) void load(track)
    },
    /** If no track has this uid, forced subtitles are shown. */
    show(uid: number | undefined): void {
      const track = this.list().find(track => track.uid === uid && !isThumbnails(track))
      if (track?.uid !== shown) {
        shown = track?.uid
        subtitles.setCues([])
        streaming()?.selectText(shown)
      }
      // Also if the track is already shown: its file may have failed.
      if (track?.src) void load(track)
    },
  }
}
