// The MIME type of a stream, by the file extension in its address.
import { isApple } from '../../../base/app/device/platform'

const HLS = 'application/x-mpegurl'

const TYPES = new Map([
  ['m3u8', HLS],
  ['mpd', 'application/dash+xml'],
  ['mp4', 'video/mp4'],
  ['m4v', 'video/mp4'],
  ['mov', 'video/quicktime'],
  ['webm', 'video/webm'],
  ['mkv', 'video/x-matroska'],
  ['m4a', 'audio/mp4'],
  ['aac', 'audio/aac'],
  ['ogg', 'audio/ogg'],
  ['wav', 'audio/wav'],
  ['flac', 'audio/flac'],
])

export function getStreamTypeCastingAudio(url: string | undefined): string | undefined {
  const extension = url?.split(/[?#]/)[0]?.split('.').pop()?.toLowerCase() ?? ''
  return extension === 'mp3' ? (isApple() ? 'audio/mp3' : 'audio/mpeg') : TYPES.get(extension)
}

/** Also used without casting, despite its name. */
export const getStreamTypeCasting = (url: string | undefined): string => getStreamTypeCastingAudio(url) ?? HLS
