import { useLayoutEffect, useRef } from 'react'
import { Event } from '../../../base/app/event'
import { View } from '../../../kit/focus/primitives'
import { getAudioPosition } from '../../../services/audio/playback'

type Props = { duration: number; fillColor: string | undefined; borderRadius?: number; height?: number }

/** A thin progress bar that follows the position without re-rendering. */
export function ProgressFill({ duration, fillColor, borderRadius = 0, height = 0 }: Props) {
  const fill = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    function update(position: number): void {
      const fraction = duration > 0 ? Math.max(0, Math.min(1, position / duration)) : 0
      // Moving the fill needs no layout, unlike resizing it.
      if (fill.current) fill.current.style.transform = `translateX(${(fraction - 1) * 100}%)`
    }
    update(getAudioPosition())
    return Event.subscribe('onAudioPlayerTimeUpdate', update)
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
