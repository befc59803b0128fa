import { useEffect, useState } from 'react'
import { Event } from '../../app/event'
import { audioCore } from '../service/audioCore'

const WITHOUT_PICTURE: readonly string[] = ['audio/mpeg', 'audio/mp3', 'audio/mp4']
const WITH_PICTURE = 'video/mp4'

/** Some addresses tell it, of others it is known only when they have begun to load. */
function hasPicture(): boolean {
  const { core, handle } = audioCore()
  const types = handle.source?.sources.map(({ type }) => type) ?? []
  if (types.some(type => WITHOUT_PICTURE.includes(type))) return false
  return types.includes(WITH_PICTURE) || core.video.videoWidth > 0
}

/** Whether the episode of a feed that plays is a video. A feed doesn't say so in a way that can be relied on. */
export function useFeedHasVideo(isFeed: boolean): boolean {
  const [hasVideo, setHasVideo] = useState(false)
  useEffect(() => {
    if (!isFeed) return
    const check = () => setHasVideo(hasPicture())
    check()
    const ends = [Event.subscribe('source_change', check), Event.subscribe('track_change', check)]
    return () => {
      for (const end of ends) end()
    }
  }, [isFeed])
  return hasVideo && isFeed
}
