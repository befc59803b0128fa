// Adapts the audio service to the interfaces that the video player's controls expect.
import { Event } from '../../app/event'
import type { PositionSource } from '../../player/controls/scrubber/usePositionListener'
import { getAudioHandle } from '../service/audioCore'
import { getAudioPosition } from '../service/playback'

/**
 * A getter, so each read of `current` asks for the handle anew and nobody keeps an outdated one.
 */
export const audioHandleRef = {
  get current() {
    return getAudioHandle()
  },
}

export const audioPositionSource: PositionSource = {
  now: getAudioPosition,
  onChange: listener => Event.subscribe('onAudioPlayerTimeUpdate', listener),
  // Paused at 90, an update saying 95 is a preview of 95. One within a second calls nobody, so an
  // earlier preview stays; updates during playback clear it.
  onSeekPreview: listener =>
    audioPositionSource.onChange(seconds => {
      const { paused, currentTime } = getAudioHandle()
      if (!paused) listener(undefined)
      else if (Math.abs(seconds - currentTime) > 1) listener(seconds)
    }),
}
