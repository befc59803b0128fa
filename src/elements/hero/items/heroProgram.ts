// The current programme of a channel in a hero.
import { useEffect, useEffectEvent, useState } from 'react'
import { onJitteredMinute, useJitteredNow } from '../../../base/app/clocks/minuteClock'
import { epgStore } from '../../../base/app/stores/epgStore'
import type { EpgProgram } from '../../../base/schemas/epg'
import { useLateGuide } from '../../../services/content/guide/epgBundles'
import { guideOfChannel } from '../../../services/content/guide/guideOfChannel'
import { programOnAir } from '../../../services/content/guide/onAir'

type Item = { _id: string; _contentType?: string }

/** The programme on air, or the one that ends in this second. */
export function heroProgram(item: Item, now: number): EpgProgram | undefined {
  if (item._contentType !== 'Channels') return undefined
  const programs = guideOfChannel(epgStore.getState().epgTv, item._id)?.epg ?? []
  return programOnAir(programs, now) ?? programs.find(({ e }) => Number(e) === now)
}

/** The time for a hero's programmes, tags and buttons, in unix seconds. */
export function useHeroTime(items: readonly Item[]): number {
  const programTime = useJitteredNow()
  const [time, setTime] = useState(programTime)
  const update = useEffectEvent(() => setTime(programTime()))
  // Re-renders when a late guide has the programmes.
  useLateGuide()
  const hasChannels = items.some(item => item._contentType === 'Channels')
  useEffect(() => {
    if (!hasChannels) return
    update()
    return onJitteredMinute(update)
  }, [hasChannels])
  return time
}
