import dayjs from 'dayjs'
import type { EpgProgram } from '../../../base/schemas/epg'

export type ModalProgram = Partial<Pick<EpgProgram, 'n' | 'd' | 's' | 'e'>>

/** Formats the time of a programme, such as "Monday 20:00 - 21:30". */
export function airtime({ s: start = 0, e: end = 0 }: ModalProgram, clock: string): string {
  return `${dayjs.unix(Number(start)).format(`dddd ${clock}`)} - ${dayjs.unix(Number(end)).format(clock)}`
}
