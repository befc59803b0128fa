import { serviceTimeSeconds } from '../../app/clocks/serviceClock'
import { appStore } from '../../app/stores/appStore'
import type { ContentItemOf } from '../../schemas/contentItem'
import type { EpgProgram } from '../../schemas/epg'

const DAY_S = 86_400

/**
 * Whether a programme starts soon enough to be recorded. It doesn't if it lies beyond the product's guide retention,
 * and the channel's catch-up isn't longer than that.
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
