import { serviceTimeSeconds } from '../../base/app/clocks/serviceClock'
import { getTranslation } from '../../base/app/texts/texts'

const DAY = 86_400
const DECADE = 3650 * DAY
/** Access for at least this long counts as unlimited. A purchase is stored as access for a thousand years. */
const LIFETIME_DECADES = 10

/** "2 days". Empty without a length or a unit, which operators write as "day", "Day" or "days". */
export const accessPeriodText = (length: unknown, unit: unknown): string =>
  Number(length) > 0 && typeof unit === 'string' && unit
    ? `${Number(length)} ${getTranslation(unit.toLowerCase().replace(/s?$/, 's'))}`
    : ''

/** `days` are left, and `decades` is the whole length of the access. */
export type RemainingAccess = { days: number; decades: number }

/** The last hours of a rental still count as a day. The times are unix seconds, and 0 without access. */
export const remainingAccess = (start: number, end: number, now = serviceTimeSeconds()): RemainingAccess => ({
  days: end > 0 ? Math.max(1, Math.round((end - now) / DAY)) : 0,
  decades: (end - start) / DECADE,
})

export const isLifetime = ({ decades }: RemainingAccess): boolean => decades >= LIFETIME_DECADES

export const remainingAccessText = (access: RemainingAccess): string =>
  isLifetime(access)
    ? getTranslation('lifetime')
    : `${access.days} ${getTranslation('days')} ${getTranslation('remaining')}`
