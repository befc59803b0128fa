import { useEffect, useRef, useState } from 'react'
import { Player } from '../../../services/player/engine/Player'
import type { PlayerHandle } from '../../../services/player/engine/playerHandle'
import type { StreamSource } from '../../../services/player/engine/streamSource'
import './previews.css'

type Props = { stream: StreamSource; isDue: boolean; onEnd?: () => void }

/** A video over a tile's artwork. */
export function PreviewVideo({ stream, isDue, onEnd }: Props) {
  const handle = useRef<PlayerHandle>(null)
  const [autoplay] = useState(isDue)
  const [hasStarted, setStarted] = useState(false)
  useEffect(() => {
    if (isDue && !autoplay) handle.current?.play()
  }, [isDue, autoplay])
  return (
    <div className="tile-preview" data-playing={hasStarted ? '' : undefined}>
      <Player
        isolated
        stream={stream}
        autoplay={autoplay}
        handle={handle}
        onStartPlaying={() => setStarted(true)}
        onEnd={onEnd}
      />
    </div>
  )
}
