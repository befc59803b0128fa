// The images of a stream's thumbnail track: whole files, or tiles of a larger sheet.
import { isAndroidBased, isTV, isWebTV } from '../../../../base/app/device/platform'
import { getCorrectStoragePrefixForFiles } from '../../../../base/app/items/storagePrefix'
import type { Cue } from '../../../../services/player/media/mediaTypes'

type Tile = { x: number; y: number; w: number; h: number }
export type Thumbnail = { url: string; tile?: Tile }

function parseThumbnailContent(content: string): Thumbnail {
  const [, url, ...numbers] = /^([^#]*)#xywh=(\d+),(\d+),(\d+),(\d+)\s*$/.exec(content) ?? []
  const [x = 0, y = 0, w = 0, h = 0] = numbers.map(Number)
  return url !== undefined && w > 0 && h > 0 ? { url, tile: { x, y, w, h } } : { url: content.trim() }
}

/** The last cue that has started, or else the first one. */
export function getCueIndexAtTime(cues: readonly Cue[], time: number): number {
  const later = cues.findIndex(({ startTime }) => startTime > time)
  return Math.max(0, (later < 0 ? cues.length : later) - 1)
}

/** A sheet's name without a folder is relative to the track's URL, not to the operator's storage. */
export function getThumbnailImageForCue({ content }: Cue, trackUrl: string): Thumbnail | undefined {
  const { url, tile } = parseThumbnailContent(content)
  const needsNoPrefix = url.startsWith('http') || (tile && !url.includes('/'))
  try {
    return url
      ? { tile, url: new URL(needsNoPrefix ? url : getCorrectStoragePrefixForFiles({ fileUrl: url }), trackUrl).href }
      : undefined
  } catch {
    return undefined
  }
}

/**
 * Whether the device can use the thumbnails: a single sheet for a whole film may be too large to decode for televisions
 * and Android devices.
 */
export function checkThumbnailUsability(cues: readonly Cue[]): boolean {
  if (!isTV() && !isAndroidBased()) return true
  const [first, last] = [cues[0], cues.at(-1)].map(cue => parseThumbnailContent(cue?.content ?? ''))
  if (first?.url !== last?.url) return true
  const tiles = new Set(cues.map(({ content }) => content)).size
  return first?.tile !== undefined && first.tile.w * first.tile.h * tiles < 57_600 * (isWebTV() ? 120 : 180)
}
