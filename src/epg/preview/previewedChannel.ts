// Which channels are previewed, and with what stream.
import { epgStore } from '../../app/stores/epgStore'
import { isPpvGated } from '../../commerce/service/pricing'
import { guideOfChannel } from '../../content/guide/guideOfChannel'
import { isOnAir, programOnAir } from '../../content/guide/onAir'
import { ContentType, MainType } from '../../diagnostics/service/reports/reportTypes'
import { getStreamParams } from '../../player/service/addresses/fastParams'
import { type PlayerContentInfo, providerOf } from '../../player/service/engine/metadata'
import type { StreamSource } from '../../player/service/engine/streamSource'
import { streamWithoutAds } from '../../player/service/titles/titleStream'
import type { PlayableUnit } from '../../player/service/titles/videoTitle'
import { isLockedForProfile } from '../../profiles/service/parentalLock'
import type { ContentItem } from '../../schemas/contentItem'
import type { EpgProgram } from '../../schemas/epg'

export type ChannelPreviewSource = { stream: StreamSource; content: PlayerContentInfo }

/**
 * A preview asks for nothing, so it shows nothing that a code, a price or a subscription stands before. A channel with a
 * price has none here even when it is paid; in a tile it has (`tiles/previews/previewSource`).
 */
export function mayPreview(channel: ContentItem, program: EpgProgram | undefined, now: number): boolean {
  if (program && !isOnAir(program, now)) return false
  const shown = program ?? programOnAir(guideOfChannel(epgStore.getState().epgTv, channel._id)?.epg, now)
  return !isLockedForProfile(channel, shown) && !isPpvGated(channel) && !channel.upsell
}

export async function resolveChannelPreviewSource(
  channel: ContentItem,
  program?: EpgProgram,
): Promise<ChannelPreviewSource | undefined> {
  const stream = await streamWithoutAds({ type: 'Channels', item: channel, unit: channel as PlayableUnit })
  if (!stream) return undefined
  const { _id: id, name = '' } = channel
  const params = (channel.streams as { params?: Parameters<typeof getStreamParams>[4] }).params
  return {
    stream: { ...stream, url: getStreamParams(stream.url, name, id, 'Channels', params) },
    content: {
      contentType: ContentType.CHANNEL,
      mainType: MainType.CHANNEL,
      id,
      name,
      subname: program?.n ?? '',
      provider: providerOf(channel),
    },
  }
}
