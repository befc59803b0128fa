// Formats whole hours of a day, from 0 to 24, in a profile's clock format.

const formatHour24 = (hour: number) => `${String(hour).padStart(2, '0')}:00`

const formatHourAmPm = (hour: number) => `${hour % 12 || 12}:00 ${hour < 12 || hour === 24 ? 'AM' : 'PM'}`

/** "09:00 - 12:00", or an empty string for an unknown clock format. */
export function formatInterval(hours: readonly number[], clock: string | undefined): string {
  if (clock !== '24 Hour' && clock !== 'AM/PM') return ''
  return hours.map(clock === '24 Hour' ? formatHour24 : formatHourAmPm).join(' - ')
}
