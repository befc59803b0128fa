// What a channel of a hero shows now.
import { useJitteredClock } from '../../app/clocks/minuteClock'
import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { epgStore } from '../../app/stores/epgStore'
import { guideOfChannel } from '../../content/guide/guideOfChannel'
import { programOnAir } from '../../content/guide/onAir'
import type { EpgProgram } from '../../schemas/epg'

type Item = { _id: string; _contentType?: string }

/** Both ends of a programme count; in the second that two of them share, it is the one that begins. */
export function heroProgram(item: Item, now: number): EpgProgram | undefined {
  if (item._contentType !== 'Channels') return undefined
  const programs = guideOfChannel(epgStore.getState().epgTv, item._id)?.epg ?? []
  return programOnAir(programs, now) ?? programs.find(({ e }) => Number(e) === now)
}

export const useHeroEpg = (item: Item) => useJitteredClock(() => heroProgram(item, serviceTimeSeconds()))
