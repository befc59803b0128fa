// The programme guide of today's channels and radios, cut down to what lists and overlays read.
import type { EpgChannel, EpgProgram } from '../../schemas/epg'
import { serviceTimeSeconds } from '../clocks/serviceClock'
import { createStore } from './createStore'

type EpgFields = {
  epgTv: EpgChannel[]
  // The guide of another day, chosen in the TV guide.
  epgTvExtra: EpgChannel[]
  epgRadio: EpgChannel[]
  // Read before midnight, when everybody needs them.
  epgTvTomorrow: EpgChannel[]
  epgRadioTomorrow: EpgChannel[]
  // One list for all cams.
  epgCam: EpgProgram[]
  // The day that the TV guide shows, in days from today.
  epgOffSetDay: number
  // The local date of the last load and its time zone, as "07-3-2026 -60".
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
  epgCam: [],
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

const ON_AIR_SECONDS = 60
let onAir: { guide: EpgChannel[]; until: number; titles: ReadonlyMap<string, string> } | undefined

/** The title of what each channel shows now, in lower case. Built once a minute, and anew for a new guide. */
export function getLiveProgramByChannelId(): ReadonlyMap<string, string> {
  const now = serviceTimeSeconds()
  const guide = epgStore.getState().epgTv
  if (onAir?.guide === guide && onAir.until > now) return onAir.titles
  const titles = new Map<string, string>()
  for (const channel of guide) {
    const title = channel.epg?.find(({ s, e }) => Number(s) <= now && now < Number(e))?.n
    if (channel.i && title) titles.set(channel.i, title.toLowerCase())
  }
  onAir = { guide, until: now + ON_AIR_SECONDS, titles }
  return titles
}
