// Decides which channels may be previewed, and resolves the stream of a preview.
import { epgStore } from '../../../base/app/stores/epgStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'
import { isPpvGated } from '../../../services/commerce/pricing'
import { guideOfChannel } from '../../../services/content/guide/guideOfChannel'
import { isOnAir, programOnAir } from '../../../services/content/guide/onAir'
import { ContentType, MainType } from '../../../services/diagnostics/reports/reportTypes'
import { getStreamParams } from '../../../services/player/addresses/fastParams'
import { type PlayerContentInfo, providerOf } from '../../../services/player/engine/metadata'
import type { StreamSource } from '../../../services/player/engine/streamSource'
import { streamWithoutAds } from '../../../services/player/titles/titleStream'
import type { PlayableUnit } from '../../../services/player/titles/videoTitle'
import { isLockedForProfile } from '../../../services/profiles/parentalLock'

export type ChannelPreviewSource = { stream: StreamSource; content: PlayerContentInfo }

/** False for a channel that requires a parental code, has a price or is outside the subscription. */
export function mayPreview(channel: ContentItem, program: EpgProgram | undefined, now: number): boolean {
  if (program && !isOnAir(program, now)) return false
  const currentProgram = program ?? programOnAir(guideOfChannel(epgStore.getState().epgTv, channel._id)?.epg, now)
  return !isLockedForProfile(channel, currentProgram) && !isPpvGated(channel) && !channel.upsell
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
