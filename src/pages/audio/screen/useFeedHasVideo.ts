import { useEffect, useState } from 'react'
import { Event } from '../../../base/app/event'
import { audioCore } from '../../../services/audio/audioCore'

const AUDIO_TYPES: readonly string[] = ['audio/mpeg', 'audio/mp3', 'audio/mp4']
const VIDEO_TYPE = 'video/mp4'

/** For a MIME type that isn't listed above, the loaded stream shows whether there is video. */
function hasVideoTrack(): boolean {
  const { core, handle } = audioCore()
  const types = handle.source?.sources.map(({ type }) => type) ?? []
  if (types.some(type => AUDIO_TYPES.includes(type))) return false
  return types.includes(VIDEO_TYPE) || core.video.videoWidth > 0
}

/** Whether the playing episode of a feed has video. */
export function useFeedHasVideo(isFeed: boolean): boolean {
  const [hasVideo, setHasVideo] = useState(false)
  useEffect(() => {
    if (!isFeed) return
    const check = () => setHasVideo(hasVideoTrack())
    check()
    const subscriptions = [Event.subscribe('source_change', check), Event.subscribe('track_change', check)]
    return () => {
      for (const unsubscribe of subscriptions) unsubscribe()
    }
  }, [isFeed])
  return hasVideo && isFeed
}
