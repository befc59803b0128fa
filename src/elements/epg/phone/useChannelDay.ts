import dayjs from 'dayjs'
import { useMemo, useState } from 'react'
import { serviceTimeMs } from '../../../base/app/clocks/serviceClock'
import { filterAgeRatings } from '../../../base/app/items/ageRating'
import { useContentStore } from '../../../base/app/stores/contentStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { viewerKey } from '../../../base/app/stores/viewer'
import { guideOfChannel } from '../../../services/content/guide/guideOfChannel'
import { useGuide } from '../../../services/epg/useGuide'
import type { ElementLocation } from '../../rails/press/elementLocation'
import { programsOfDay } from './programsOfDay'

/** `channel_index`: the index of the channel's row in the guide that opened the page. */
export type ChannelDayParams = ElementLocation & {
  channel_id: string
  /** In days from today. */
  offsetDay: number
  channel_index: number
}

const dayIn = (days: number) => dayjs(serviceTimeMs()).startOf('day').add(days, 'day').valueOf()

export function useChannelDay({ channel_id: id = '', offsetDay = 0 }: Partial<ChannelDayParams>) {
  const [choice] = useState(() => (offsetDay ? { day: dayIn(offsetDay) } : {}))
  const { guide, loaded, selectedDate } = useGuide(choice)
  const row = guideOfChannel(guide, id)
  const programs = useMemo(() => programsOfDay(row?.epg ?? [], selectedDate), [row, selectedDate])
  const catalogueChannel = useContentStore(state => state.channelsListFlat.get(id))
  useProfileStore(viewerKey)
  const [channel] = filterAgeRatings(catalogueChannel && [catalogueChannel])
  return { channel, row, programs, loaded }
}
