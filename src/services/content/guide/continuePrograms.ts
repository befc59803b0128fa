import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { appStore } from '../../../base/app/stores/appStore'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'

const DAY_SECONDS = 86_400
const ENDED_RECENTLY_SECONDS = 600

// For how many days after its start a programme can be continued with catch-up.
const epgRetentionDays = () => Number(appStore.getState().application.settings?.epg_rentention ?? 1) - 1

type Broadcast = {
  program: Pick<EpgProgram, 's' | 'e'> | null | undefined
  channel: Pick<ContentItem, 'interactivetv'> | null | undefined
}

export function isProgramEligibleForContinue({ program, channel }: Broadcast): boolean {
  const [start, end] = [Number(program?.s), Number(program?.e)]
  if (!channel || !start || !end) return false
  const now = serviceTimeSeconds()
  if (start > now) return false
  if (start < now && end > now - ENDED_RECENTLY_SECONDS) return true
  const hasCatchup = channel.interactivetv?.catchuptv_enabled
  return hasCatchup === true && Math.floor((now - start) / DAY_SECONDS) < epgRetentionDays()
}
