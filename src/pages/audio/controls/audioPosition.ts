// Adapts the audio service to the interfaces that the video player's controls expect.
import { Event } from '../../../base/app/event'
import { getAudioHandle } from '../../../services/audio/audioCore'
import { getAudioPosition } from '../../../services/audio/playback'
import type { PositionSource } from '../../player/controls/scrubber/usePositionListener'

export const audioHandleRef = {
  get current() {
    return getAudioHandle()
  },
}

export const audioPositionSource: PositionSource = {
  now: getAudioPosition,
  onChange: listener => Event.subscribe('onAudioPlayerTimeUpdate', listener),
  onSeekPreview: listener =>
    audioPositionSource.onChange(seconds => {
      const { paused, currentTime } = getAudioHandle()
      if (!paused) listener(undefined)
      else if (Math.abs(seconds - currentTime) > 1) listener(seconds)
    }),
}
