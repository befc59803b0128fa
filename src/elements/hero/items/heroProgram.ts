// The current programme of a channel in a hero.
import { useEffect, useEffectEvent, useState } from 'react'
import { onJitteredMinute, useProgramClock } from '../../../base/app/clocks/minuteClock'
import { epgStore } from '../../../base/app/stores/epgStore'
import type { EpgProgram } from '../../../base/schemas/epg'
import { guideOfChannel } from '../../../services/content/guide/guideOfChannel'
import { programOnAir } from '../../../services/content/guide/onAir'

type Item = { _id: string; _contentType?: string }

/**
 * Returns the channel's programme on air. Start and end are inclusive; in the second in which one programme ends and
 * the next one begins, the next one is returned.
 */
export function heroProgram(item: Item, now: number): EpgProgram | undefined {
  if (item._contentType !== 'Channels') return undefined
  const programs = guideOfChannel(epgStore.getState().epgTv, item._id)?.epg ?? []
  return programOnAir(programs, now) ?? programs.find(({ e }) => Number(e) === now)
}

/**
 * The time for which a hero chooses its programmes, in unix seconds. Their tags and buttons use it too, so that
 * they change together with the programme.
 */
export function useHeroTime(items: readonly Item[]): number {
  const programTime = useProgramClock()
  const [time, setTime] = useState(programTime)
  const update = useEffectEvent(() => setTime(programTime()))
  const hasChannels = items.some(item => item._contentType === 'Channels')
  useEffect(() => {
    if (!hasChannels) return
    update()
    return onJitteredMinute(update)
  }, [hasChannels])
  return time
}
