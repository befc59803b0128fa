// The MIME type of a stream, by the ending of its address.
import { isApple } from '../../../app/device/platform'

const HLS = 'application/x-mpegurl'

const TYPES = new Map([
  ['mp4', 'video/mp4'],
  ['mpd', 'application/dash+xml'],
  ['m3u8', HLS],
  ['m4a', 'audio/mp4'],
])

export function getStreamTypeCastingAudio(url: string | undefined): string | undefined {
  const ending = url?.split('?')[0]?.split('.').pop() ?? ''
  return ending === 'mp3' ? (isApple() ? 'audio/mp3' : 'audio/mpeg') : TYPES.get(ending)
}

export const getStreamTypeCasting = (url: string | undefined): string => getStreamTypeCastingAudio(url) ?? HLS
