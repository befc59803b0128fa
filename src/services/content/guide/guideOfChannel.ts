// The row of a channel or station in the guide, found by the `_id` of its catalogue item.
import type { EpgChannel } from '../../../base/schemas/epg'

const indexes = new WeakMap<readonly EpgChannel[], Map<string | undefined, EpgChannel>>()

/** Each list is indexed once. */
export function guideOfChannel(guide: readonly EpgChannel[], channelId: string): EpgChannel | undefined {
  let index = indexes.get(guide)
  if (!index) {
    index = new Map()
    for (const channel of guide) if (!index.has(channel.i)) index.set(channel.i, channel)
    indexes.set(guide, index)
  }
  return index.get(channelId)
}
