import { epgStore } from '../../app/stores/epgStore'
import { guideOfChannel } from './guideOfChannel'

// Today's programmes of a channel and the one on air: index -1 when none is, 0 when the guide lacks the channel.
export function programsOf(channel: { _id: string }) {
  const programList = guideOfChannel(epgStore.getState().epgTv, channel._id)?.epg ?? []
  const now = Math.floor(Date.now() / 1000)
  const onAir = programList.findIndex(({ s, e }) => Number(s) <= now && now < Number(e))
  const programIndex = programList.length > 0 ? onAir : 0
  return { program: programList[programIndex] ?? null, programIndex, programListIndex: programIndex, programList }
}
