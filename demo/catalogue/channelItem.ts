/*
 * Builds the item of a live channel: its number, its abilities for replay and recording, and its
 * stream. One signed address, made from the clip and the channel's id, serves all players.
 */
import { securityFields, signedStreamAddress } from '../media/signedStreams'
import { imagesOf } from './images'
import { type RequestContext, titleFields } from './itemFields'
import { type ChannelRecord, channels } from './records'

/**
 * Counts from 1 by position in `channels`, so reordering that list renumbers the channels.
 */
export const channelNumber = (channel: ChannelRecord) => channels.indexOf(channel) + 1

export function channelItem(record: ChannelRecord, { origin, now }: RequestContext) {
  // Guide and pause are on unless a record turns them off. Pausing also needs the guide: with
  // `guide` false, `pausetv_enabled` is false whatever `pause` says.
  const { id, clip, pause = true, guide = true, lowLatency, token } = record
  const url = signedStreamAddress(`${origin}/media/live/${clip}/${id}/index.m3u8`, token)
  return {
    ...titleFields(record, now),
    images: imagesOf(id, ['square', 'logo']),
    number: channelNumber(record),
    epg: { epg_url_id: '', epg_url_channel: '', epg_import_start_date: '' },
    interactivetv: {
      catchuptv_enabled: guide,
      recordings_enabled: guide,
      pausetv_enabled: guide && pause,
      preview_enabled: true,
      alternative_url: '',
      catchuptv_days: 7,
    },
    ...(token && { security: securityFields(token) }),
    streams: {
      urls: { standard_url: url, ios_tvos: url, tizen_webos: url },
      ...(lowLatency && { lowLatencyEnabled: true }),
    },
  }
}
