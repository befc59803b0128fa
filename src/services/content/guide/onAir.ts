// Times are unix seconds.
import type { EpgProgram } from '../../../base/schemas/epg'

export const isOnAir = ({ s, e }: Pick<EpgProgram, 's' | 'e'>, now: number) => Number(s) <= now && now < Number(e)

/** -1 if no programme is on air. */
export const onAirIndex = (programs: readonly EpgProgram[], now: number) =>
  programs.findIndex(program => isOnAir(program, now))

export const programOnAir = (programs: readonly EpgProgram[] | undefined, now: number) =>
  programs?.find(program => isOnAir(program, now))
