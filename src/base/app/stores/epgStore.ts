// The programme guides of the channels and radio stations, reduced to the fields that lists and overlays need.
import type { EpgChannel, EpgProgram } from '../../schemas/epg'
import { serviceTimeSeconds } from '../clocks/serviceClock'
import { createStore } from './createStore'

type EpgFields = {
  epgTv: EpgChannel[]
  // The guide that was last loaded because a viewer opened another day.
  epgTvExtra: EpgChannel[]
  epgRadio: EpgChannel[]
  // Loaded in advance, because many devices need the new guide at midnight.
  epgTvTomorrow: EpgChannel[]
  epgRadioTomorrow: EpgChannel[]
  // The day that the open guide shows, as an offset from today.
  epgOffSetDay: number
  // The date of the loaded guide with the time zone offset, such as "07-3-2026 -60".
  epgLoadedDate: string
}

type EpgState = EpgFields & {
  setEpgTv(channels: EpgChannel[]): void
  setEpgTvExtra(channels: EpgChannel[]): void
  setEpgRadio(channels: EpgChannel[]): void
  setEpgTvTomorrow(channels: EpgChannel[]): void
  setEpgRadioTomorrow(channels: EpgChannel[]): void
  reset(): void
}

const initial: EpgFields = {
  epgTv: [],
  epgTvExtra: [],
  epgRadio: [],
  epgTvTomorrow: [],
  epgRadioTomorrow: [],
  epgOffSetDay: 0,
  epgLoadedDate: '',
}

export const epgStore = createStore<EpgState>(set => ({
  ...initial,
  setEpgTv: channels => set({ epgTv: channels.map(compactChannel) }),
  setEpgTvExtra: channels => set({ epgTvExtra: channels.map(compactChannel) }),
  setEpgRadio: channels => set({ epgRadio: channels.map(compactChannel) }),
  setEpgTvTomorrow: channels => set({ epgTvTomorrow: channels.map(compactChannel) }),
  setEpgRadioTomorrow: channels => set({ epgRadioTomorrow: channels.map(compactChannel) }),
  reset: () => set(initial),
}))

export const useEpgStore = epgStore

const compactChannel = ({ i, m, n, d, ca, epg }: EpgChannel): EpgChannel => ({
  i,
  m,
  n,
  d,
  ca,
  epg: (epg ?? []).map(compactProgram),
})

const compactProgram = ({ i, n, d, s, e, m, r, l, p, cu, ge, mt }: EpgProgram): EpgProgram => ({
  i,
  n,
  d,
  s,
  e,
  m,
  r,
  l,
  p,
  cu,
  ge,
  mt: { cr: mt?.cr, ge: mt?.ge, ye: mt?.ye },
})

const CACHE_SECONDS = 60
let cache: { guide: EpgChannel[]; until: number; titles: ReadonlyMap<string, string> } | undefined

/** The current programme's title on each channel, in lower case. The result may be up to a minute old. */
export function getLiveProgramByChannelId(): ReadonlyMap<string, string> {
  const now = serviceTimeSeconds()
  const guide = epgStore.getState().epgTv
  if (cache?.guide === guide && cache.until > now) return cache.titles
  const titles = new Map<string, string>()
  for (const channel of guide) {
    const title = channel.epg?.find(({ s, e }) => Number(s) <= now && now < Number(e))?.n
    if (channel.i && title) titles.set(channel.i, title.toLowerCase())
  }
  cache = { guide, until: now + CACHE_SECONDS, titles }
  return titles
}
