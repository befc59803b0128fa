// The current programme of a channel in a hero.
import { useJitteredClock } from '../../app/clocks/minuteClock'
import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { epgStore } from '../../app/stores/epgStore'
import { guideOfChannel } from '../../content/guide/guideOfChannel'
import { programOnAir } from '../../content/guide/onAir'
import type { EpgProgram } from '../../schemas/epg'

type Item = { _id: string; _contentType?: string }

/**
 * Returns the channel's programme on air. Start and end are inclusive: if two programmes share a second, the later one
 * is returned.
 */
export function heroProgram(item: Item, now: number): EpgProgram | undefined {
  if (item._contentType !== 'Channels') return undefined
  const programs = guideOfChannel(epgStore.getState().epgTv, item._id)?.epg ?? []
  return programOnAir(programs, now) ?? programs.find(({ e }) => Number(e) === now)
}

/** The current programme of a channel in a hero. */
export const useHeroEpg = (item: Item) => useJitteredClock(() => heroProgram(item, serviceTimeSeconds()))
