// The player engine alone. `window.bench` sets its props, and contains its handle and the events that it has emitted.
import { useEffect, useRef, useState } from 'react'
import { Event } from '../../src/base/app/event'
import { contentStore } from '../../src/base/app/stores/contentStore'
import { playerStore } from '../../src/base/app/stores/playerStore'
import { profileStore } from '../../src/base/app/stores/profileStore'
import type { PlayerEngine } from '../../src/services/player/engine/engineAdapter'
import { Player } from '../../src/services/player/engine/Player'
import type { PlayerHandle } from '../../src/services/player/engine/playerHandle'
import type { PlayerProps } from '../../src/services/player/engine/playerProps'

export type MediaBench = {
  /**
   * Calling it with undefined takes the player off the page, because Media renders it only while
   * there are props.
   */
  show: (props: (PlayerProps & { engine?: PlayerEngine }) | undefined) => void
  handle: { current: PlayerHandle | null }
  events: string[]
  Event: typeof Event
  contentStore: typeof contentStore
  playerStore: typeof playerStore
  profileStore: typeof profileStore
}

/**
 * One array at module level serves the whole page, so `bench.events` stays the live log when the
 * player is shown again with other props.
 */
const events: string[] = []
// Adds "bus" for the shared event, while the `onStartPlaying` callback adds "playing". The array
// keeps both in the order in which they arrive.
Event.subscribe('player_playing', () => events.push('bus'))

export default function Media() {
  const [props, show] = useState<Parameters<MediaBench['show']>[0]>()
  const handle = useRef<PlayerHandle>(null)
  useEffect(() => {
    // The state setter, the ref and the array keep their identity between renders, so it is enough
    // to build this object once after mounting.
    const bench: MediaBench = { show, handle, events: events, Event, contentStore, playerStore, profileStore }
    Object.assign(window, { bench })
  }, [])
  return (
    props && (
      <Player
        {...props}
        handle={handle}
        onStartPlaying={() => events.push('playing')}
        onEnd={() => events.push('end')}
        onError={({ type }) => events.push(type)}
      />
    )
  )
}
