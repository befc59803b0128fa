// Addresses of the still images that a server stores beside the stream of a channel or cam.
import { serviceTimeSeconds } from '../clocks/serviceClock'
import { getCorrectStoragePrefix } from './storagePrefix'

// The query is removed first, because a token in it may contain slashes.
const folderOf = (streamUrl: string) => streamUrl.split('?')[0]!.split('/').slice(0, -1).join('/')

/** `name`: the unix time of the still, such as the start of a programme. */
export function getTimedImage(
  streamUrl: string | null | undefined,
  name: string | number,
  width?: number,
  height?: number,
): string {
  if (!streamUrl) return ''
  const imageUrl = `${folderOf(streamUrl)}/${name}.jpg`
  return getCorrectStoragePrefix({ imageUrl, width, height, contentType: 'Channels' })
}

/** The address changes with `programStart` or, without one, every minute. */
export function getLiveImage(
  streamUrl: string | null | undefined,
  programStart: string | number | null | undefined,
  width?: number,
  height?: number,
  contentType?: string,
): string | undefined {
  if (!streamUrl) return undefined
  const stamp = programStart || Math.floor(serviceTimeSeconds() / 60) * 60
  const imageUrl = `${folderOf(streamUrl)}/preview.jpg?t=${stamp}`
  return getCorrectStoragePrefix({ imageUrl, width, height, contentType })
}
