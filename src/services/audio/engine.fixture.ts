// An audio engine for tests without a browser.
import { createMediaEvents } from '../player/media/mediaEvents'
import type { MediaCoreSource } from '../player/media/mediaTypes'

const events = createMediaEvents()

export const engine = {
  events,
  source: undefined as MediaCoreSource | undefined,
  loads: [] as MediaCoreSource[],
  seeks: [] as number[],
  paused: true,
  /** The name of the file that is playing, without its extension. */
  get playingFile(): string | undefined {
    return engine.paused ? undefined : /(\w+)\.mp3/.exec(engine.source?.url ?? '')?.[1]
  },
  /** Simulates a stream that has loaded and played to this position. */
  reach(currentTime: number, duration = 600): void {
    if (core.video.readyState === 0) {
      core.video.readyState = 4
      events.emit('loadeddata', {})
    }
    events.emit('durationchange', { duration })
    events.emit('playing', {})
    events.emit('timeupdate', { currentTime })
  },
  end(): void {
    engine.paused = true
    events.emit('ended', {})
  },
  fail: () => events.emit('error', { error: { errorCode: '3002', errorMessage: 'VIDEO_ERROR' } }),
}

const core = {
  video: { readyState: 0, ended: false },
  duration: 0,
  get source() {
    return engine.source
  },
  load(source: MediaCoreSource | undefined, { autoplay = true } = {}) {
    core.video.readyState = 0
    Object.assign(engine, { source, paused: !source || !autoplay })
    if (source) engine.loads.push(source)
  },
  endCasting() {},
}

const handle = {
  addEventListener: events.add,
  removeEventListener: events.remove,
  playbackRate: 1,
  get paused() {
    return engine.paused
  },
  play: () => Object.assign(engine, { paused: !engine.source }),
  pause() {
    engine.paused = true
    events.emit('pause', {})
  },
  seek: (seconds: number) => engine.seeks.push(seconds),
  setTrackStyle() {},
  getTextTracks: () => [],
}

export const audioCore = () => ({ core, handle })
