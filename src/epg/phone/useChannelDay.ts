// What the phone's page of one channel shows: the channel, and its programmes of a day.
import dayjs from 'dayjs'
import { useMemo, useState } from 'react'
import { serviceTimeMs } from '../../app/clocks/serviceClock'
import { filterAgeRatings } from '../../app/items/ageRating'
import { useContentStore } from '../../app/stores/contentStore'
import { useProfileStore } from '../../app/stores/profileStore'
import { viewerKey } from '../../app/stores/viewer'
import { guideOfChannel } from '../../content/guide/guideOfChannel'
import type { ElementLocation } from '../../rails/press/elementLocation'
import { useGuide } from '../service/useGuide'
import { programsOfDay } from './programsOfDay'

/** The parameters of its route. `channel_index` is the channel's place in the guide, whose element has led here. */
export type ChannelDay = ElementLocation & {
  channel_id: string
  /** In days from today. */
  offsetDay: number
  channel_index: number
}

const dayIn = (days: number) => dayjs(serviceTimeMs()).startOf('day').add(days, 'day').valueOf()

export function useChannelDay({ channel_id: id = '', offsetDay = 0 }: Partial<ChannelDay>) {
  const [chosen] = useState(() => (offsetDay ? { day: dayIn(offsetDay) } : {}))
  const { guide, loaded, selectedDate } = useGuide(chosen)
  const row = guideOfChannel(guide, id)
  const programs = useMemo(() => programsOfDay(row?.epg ?? [], selectedDate), [row, selectedDate])
  const known = useContentStore(state => state.channelsListFlat.get(id))
  useProfileStore(viewerKey)
  const [channel] = filterAgeRatings(known && [known])
  return { channel, row, programs, loaded }
}
