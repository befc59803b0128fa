import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { appStore } from '../../../base/app/stores/appStore'
import type { ContentItemOf } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'

const DAY_S = 86_400

/**
 * Whether a programme starts soon enough to be recorded. Channels whose catch-up is longer than the product's guide
 * retention, or not set, have no limit.
 */
export function checkMaxDays(
  channel: Pick<ContentItemOf<'Channels'>, 'interactivetv'>,
  program: Pick<EpgProgram, 's'> | null | undefined,
): boolean {
  const retention = Number(appStore.getState().product?.settings?.epg_retention ?? 0)
  const catchupDays = Number(channel.interactivetv?.catchuptv_days ?? Number.NaN)
  const daysAhead = Math.trunc((Number(program?.s ?? Number.NaN) - serviceTimeSeconds()) / DAY_S)
  return !(daysAhead > retention && catchupDays <= retention)
}
