// The picture of one episode. It loads ahead in silence, and has the sound while its cell is in view. It is an isolated
// player: what the viewer hasn't seen yet, or has left, writes no store and no report.
import { type RefObject, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react'
import { StyleSheet, View } from '../../focus/primitives'
import { getDefaultPlayerEngine, Player } from '../../player/service/engine/Player'
import { reportPlayerError, reportWatchTime } from '../../player/service/engine/playbackReports'
import { onPlayerEvents, type PlayerHandle } from '../../player/service/engine/playerHandle'
import type { Reel, ReelEpisode } from '../service/reel'
import { buildVerticalsContent, buildVerticalsStream } from './reelStream'

const WATCHED_MIN_SECONDS = 3
const BUFFERED_SECONDS = 15
/** After so long a cell that was swiped away is gone. */
const OUT_OF_VIEW_MS = 600

type Props = {
  reel: Reel
  episode: ReelEpisode
  /** Seconds: where the viewer has left it. */
  startAt: number
  /** Its cell is in view. */
  isActive: boolean
  isPaused: boolean
  /** Holds its handle while its cell is in view. */
  activeHandle: RefObject<PlayerHandle | null>
  onEnded: () => void
  /** By a call, by headphones, or by a browser that plays no sound before the viewer has touched the page. */
  onStopped: () => void
  /** Somebody else plays it on, such as a headset. */
  onPlaying: () => void
  onFailed: () => void
}

export function PlayerOverlay({ reel, episode, startAt, isActive, isPaused, activeHandle, ...told }: Props) {
  const [handle, setHandle] = useState<PlayerHandle>()
  const [start] = useState(startAt)
  // Losing the network must not start it anew.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  const stream = useMemo(() => buildVerticalsStream(episode, start), [episode.streams?.url])
  const now = { ...told, isActive, isPaused, content: () => buildVerticalsContent(reel, episode) }
  const latest = useRef(now)
  latest.current = now

  function onReady(ready: PlayerHandle): void {
    setHandle(ready)
    const plays = () => latest.current.isActive && !latest.current.isPaused
    onPlayerEvents(ready, {
      ended: () => latest.current.isActive && latest.current.onEnded(),
      autoplayrefused: () => plays() && latest.current.onStopped(),
      pause: () => plays() && ready.paused && latest.current.onStopped(),
      playing: () => latest.current.isActive && latest.current.isPaused && !ready.paused && latest.current.onPlaying(),
      error({ error }) {
        const prefix = getDefaultPlayerEngine() === 'rn-video' ? '' : undefined
        if (latest.current.isActive) reportPlayerError(latest.current.content(), error, prefix)
        latest.current.onFailed()
      },
    })
  }

  // Only the time in view counts. As a layout effect it ends before the engine, which is further in.
  useLayoutEffect(() => {
    if (!isActive || !handle) return
    activeHandle.current = handle
    const endViewing = reportWatchTime(handle, stream, latest.current.content(), WATCHED_MIN_SECONDS)
    return () => {
      endViewing()
      if (activeHandle.current === handle) activeHandle.current = null
    }
  }, [isActive, handle, stream, activeHandle])

  // Its cell is still half in view when another one becomes active: it goes back to its start unseen.
  const rewinding = useRef<ReturnType<typeof setTimeout>>(undefined)
  const wasActive = useRef(false)
  useEffect(() => {
    if (!handle || (!isActive && !wasActive.current)) return
    const rewind = () => {
      rewinding.current = undefined
      handle.seek(start)
    }
    const isBack = isActive && rewinding.current !== undefined
    clearTimeout(rewinding.current)
    if (isBack) rewind()
    if (isActive && isPaused) handle.pause()
    else if (isActive) {
      handle.muted = false
      handle.setVolume(1)
      handle.play()
    } else {
      handle.pause()
      handle.muted = true
      handle.setVolume(0)
      rewinding.current = setTimeout(rewind, OUT_OF_VIEW_MS)
    }
    wasActive.current = isActive
  }, [isActive, isPaused, handle, start])
  useEffect(() => () => clearTimeout(rewinding.current), [])

  return (
    <View pointerEvents="none" testID="verticalreels_player_view_container" style={StyleSheet.absoluteFill}>
      <Player
        isolated
        stream={stream}
        autoplay={isActive && !isPaused}
        audioDisabled={!isActive}
        abrStrategy="performance"
        targetBuffer={BUFFERED_SECONDS}
        disableBackgroundAudio
        forbidPip
        onReady={onReady}
      />
    </View>
  )
}
