// The player of one episode.
import { type RefObject, useEffect, useLayoutEffect, useMemo, useRef, useState } from 'react'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { getDefaultPlayerEngine, Player } from '../../../services/player/engine/Player'
import { reportPlayerError, reportWatchTime } from '../../../services/player/engine/playbackReports'
import { onPlayerEvents, type PlayerHandle } from '../../../services/player/engine/playerHandle'
import type { Reel, ReelEpisode } from '../../../services/verticals/reel'
import { buildVerticalsContent, buildVerticalsStream } from './reelStream'

const WATCHED_MIN_SECONDS = 3
const BUFFERED_SECONDS = 15
/** A cell that was swiped away is rewound after this time, or earlier if it becomes active again. */
const OUT_OF_VIEW_MS = 600

type Props = {
  reel: Reel
  episode: ReelEpisode
  /** In seconds. */
  startAt: number
  /** Whether the episode's cell is the visible one. */
  isActive: boolean
  isPaused: boolean
  /** Holds the player's handle while the episode's cell is visible. */
  activeHandle: RefObject<PlayerHandle | null>
  onEnded: () => void
  /** Called when the visible reel is paused, or the browser refuses to start it, although `isPaused` is false. */
  onStopped: () => void
  /** Called when the visible reel plays although `isPaused` is true. */
  onPlaying: () => void
  onFailed: () => void
}

export function PlayerOverlay({ reel, episode, startAt, isActive, isPaused, activeHandle, ...callbacks }: Props) {
  const [handle, setHandle] = useState<PlayerHandle>()
  const [start] = useState(startAt)
  // Another URL rebuilds the stream; other changes of the episode don't.
  // biome-ignore lint/correctness/useExhaustiveDependencies: see above
  const stream = useMemo(() => buildVerticalsStream(episode, start), [episode.streams?.url])
  const current = { ...callbacks, isActive, isPaused, content: () => buildVerticalsContent(reel, episode) }
  const latest = useRef(current)
  latest.current = current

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

  // The cleanup of this layout effect has to run before that of the engine, which is in a child component.
  useLayoutEffect(() => {
    if (!isActive || !handle) return
    activeHandle.current = handle
    const endViewing = reportWatchTime(handle, stream, latest.current.content(), WATCHED_MIN_SECONDS)
    return () => {
      endViewing()
      if (activeHandle.current === handle) activeHandle.current = null
    }
  }, [isActive, handle, stream, activeHandle])

  // This cell is still half visible when another one becomes active, so it is rewound after a delay. If it becomes
  // active again earlier, it is rewound at once.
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
