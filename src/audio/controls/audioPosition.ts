// The audio service as the controls of the video player expect a player.
import { Event } from '../../app/event'
import type { OwnPosition } from '../../player/controls/scrubber/usePosition'
import { getAudioHandle } from '../service/audioCore'
import { getAudioPosition } from '../service/playback'

export const audioHandleRef = {
  get current() {
    return getAudioHandle()
  },
}

export const audioPosition: OwnPosition = {
  now: getAudioPosition,
  onChange: listener => Event.subscribe('onAudioPlayerTimeUpdate', listener),
  onSought: listener =>
    audioPosition.onChange(seconds => {
      const { paused, currentTime } = getAudioHandle()
      if (!paused) listener(undefined)
      else if (Math.abs(seconds - currentTime) > 1) listener(seconds)
    }),
}
