import { useLayoutEffect, useRef } from 'react'
import { Event } from '../../app/event'
import { View } from '../../focus/primitives'
import { getAudioPosition } from '../service/playback'

type Props = { duration: number; fillColor: string | undefined; borderRadius?: number; height?: number }

/** A thin line that follows the position without being drawn again. */
export function ProgressFill({ duration, fillColor, borderRadius = 0, height = 0 }: Props) {
  const fill = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    function show(position: number): void {
      const share = duration > 0 ? Math.max(0, Math.min(1, position / duration)) : 0
      // Moved, not widened: that needs no layout.
      if (fill.current) fill.current.style.transform = `translateX(${(share - 1) * 100}%)`
    }
    show(getAudioPosition())
    return Event.subscribe('onAudioPlayerTimeUpdate', show)
  }, [duration])
  return (
    <View style={{ height, overflow: 'hidden', borderTopLeftRadius: borderRadius, borderTopRightRadius: borderRadius }}>
      <View
        ref={fill}
        testID="audio_progress_fill"
        style={{
          height,
          backgroundColor: fillColor,
          borderTopRightRadius: borderRadius,
          borderBottomRightRadius: borderRadius,
          willChange: 'transform',
        }}
      />
    </View>
  )
}
