// Logs a player's state to the console.
import { awakeTimeMs } from '../../../base/app/clocks/deviceClock'
import type { PlayerEngine } from '../engine/engineAdapter'
import type { MediaCore } from '../media/MediaCore'
import { redactUrlsInText } from './drmProbe'

const SAMPLE_MS = 500
const PROGRESS_MS = 2000
const BUFFER_TOLERANCE = 0.25
const STALL_SECONDS = 0.05

export type BufferedRange = { start: number; end: number }

const fmt = (value: number | undefined): string => (Number.isFinite(value) ? value!.toFixed(2) : 'n/a')

export function bufferAhead(ranges: readonly BufferedRange[], position: number) {
  const range = ranges.find(
    ({ start, end }) => start - BUFFER_TOLERANCE <= position && position <= end + BUFFER_TOLERANCE,
  )
  return { ahead: range ? Math.max(0, range.end - position) : 0, isInside: range !== undefined }
}

/** `wall` is the time since the last sample, and `step` the change of position, both in seconds. */
export const isClockStalled = (now: { shouldAdvance: boolean; wall: number; step: number | undefined }): boolean =>
  now.shouldAdvance && now.wall > 0 && now.step !== undefined && now.step < STALL_SECONDS

const READY_STATES = ['HAVE_NOTHING', 'HAVE_METADATA', 'HAVE_CURRENT_DATA', 'HAVE_FUTURE_DATA', 'HAVE_ENOUGH_DATA']
export const readyStateName = (state: number): string => READY_STATES[state] ?? `rs${state}`

function rangesOf({ buffered }: HTMLVideoElement): BufferedRange[] {
  return Array.from({ length: buffered.length }, (_, at) => ({ start: buffered.start(at), end: buffered.end(at) }))
}
const rangeTexts = (ranges: readonly BufferedRange[]) =>
  ranges.map(({ start, end }) => `${fmt(start)}-${fmt(end)}`).join(',')

let attachedCount = 0

export function attachPlaybackDiagnostics(core: MediaCore, engine: PlayerEngine | 'audio', screenName: string): void {
  const { video, events } = core
  // The player may have closed while this module was loading.
  if (!core.element.isConnected) return
  const tag = `#${++attachedCount} ${engine === 'audio' ? 'audio' : 'video'}`
  // The log leaves out the URL's query, which may contain a token.
  const label = core.source?.url.replace(/\?.*/, '').split('/').pop()
  const suffix = label ? ` (${label})` : ''
  const write = (message: string) => console.info(`[${engine}] ${tag} ${message}`)
  const sizeNow = () => `${video.videoWidth || '?'}x${video.videoHeight || '?'}`
  let last = { at: awakeTimeMs(), position: undefined as number | undefined, quality: '', size: '' }

  function sample(): void {
    const { currentTime: position, duration, paused, seeking, playbackRate, readyState } = video
    const now = {
      at: awakeTimeMs(),
      position,
      quality: core.streaming?.qualityLabel() ?? 'no-video-tracks',
      size: sizeNow(),
    }
    const wall = (now.at - last.at) / 1000
    const step = last.position === undefined ? undefined : position - last.position
    const isStalled = isClockStalled({ shouldAdvance: !paused && !seeking && playbackRate > 0, wall, step })
    const ranges = rangesOf(video)
    const { ahead, isInside } = bufferAhead(ranges, position)
    write(
      [
        `sample${isStalled ? ' ⚠CLOCK-STALL' : ''}`,
        `ct=${fmt(position)}s dCt=${fmt(step)}s wall=${fmt(wall)}s`,
        `dur=${fmt(duration)}s`,
        `paused=${paused} seeking=${seeking} rate=${playbackRate}`,
        `rs=${readyStateName(readyState)}`,
        `video=${now.size}`,
        `bufAhead=${fmt(ahead)}s inBuf=${isInside}`,
        `q=[${now.quality}]`,
        `bufs=${rangeTexts(ranges) || 'none'}`,
      ].join(' '),
    )
    if (last.quality && last.quality !== now.quality) {
      write(`▸ active video quality changed: [${last.quality}] -> [${now.quality}]`)
    }
    if (last.size && last.size !== now.size) write(`▸ rendered video size changed: ${last.size} -> ${now.size}`)
    last = now
  }

  let progressAt = 0
  const elementMessages: Record<string, () => string | undefined> = {
    loadedmetadata: () =>
      `LOADED_METADATA duration=${fmt(video.duration)}s audioTracks=${core.streaming?.audioTracks().length ?? '?'}`,
    loadeddata: () => 'LOADED_DATA',
    canplay: () => 'CANPLAY',
    play: () => 'PLAY',
    playing: () => 'PLAYING',
    pause: () => 'PAUSE',
    seeking: () => `SEEKING ⟶ to=${fmt(video.currentTime)}s`,
    seeked: () => `SEEKED ⟵ at=${fmt(video.currentTime)}s`,
    waiting: () => 'WAITING ⚠ (player stalled — next frame not available)',
    ratechange: () => `RATE_CHANGE rate=${video.playbackRate}`,
    durationchange: () => `DURATION_CHANGE dur=${fmt(video.duration)}s`,
    resize: () => `VIDEO_RESIZE ▸ ${sizeNow()}`,
    progress() {
      if (awakeTimeMs() - progressAt < PROGRESS_MS) return undefined
      progressAt = awakeTimeMs()
      return `PROGRESS bufs=${rangeTexts(rangesOf(video))}`
    },
  }
  let readyState = -1
  const listening = new AbortController()
  for (const [name, messageOf] of Object.entries(elementMessages)) {
    const logEvent = () => {
      const message = messageOf()
      if (message) write(`event ${message}`)
      if (video.readyState === readyState) return
      readyState = video.readyState
      write(`event READYSTATE_CHANGE ${readyStateName(readyState)}`)
    }
    video.addEventListener(name, logEvent, { signal: listening.signal })
  }
  events.add('sourcechange', () => write('event SOURCE_CHANGE'))
  events.add('mediatracklist', () =>
    write(`event MEDIA_TRACK ▸ quality=[${core.streaming?.qualityLabel() ?? 'unknown'}]`),
  )
  events.add('error', ({ error }) => write(`event ERROR ⚠ ${redactUrlsInText(JSON.stringify(error))}`))

  write(`attach${suffix} screen=${screenName || '?'}`)
  const sampling = setInterval(() => {
    try {
      sample()
    } catch (error) {
      write(`sample-error ${error}`)
    }
  }, SAMPLE_MS)
  events.add('destroy', () => {
    clearInterval(sampling)
    listening.abort()
    write(`detach${suffix}`)
  })
}
