// A channel's programmes of one day, with all that is known of them.

import { coerce } from '../../schemas/coerce'
import { type EpgProgram, ProgramSchema } from '../../schemas/epg'
import { recordsOf } from '../../schemas/values'
import { deploymentFile } from '../deploymentFile'
import { fetchJsonWithRetry } from '../fetchJson'
import { missingAdjacentDays } from './adjacentDays'
import { epgDateText } from './epgBundles'

type Options = Parameters<typeof fetchJsonWithRetry>[1]

/**
 * The day is the device's. Where the operator's is another one, `wanted` may stand in the file beside. Nothing when the
 * file can't be had.
 */
export async function fetchProgramDetails(
  channelId: string,
  day: Date,
  wanted: EpgProgram | null | undefined,
  options?: Options,
): Promise<EpgProgram[] | undefined> {
  const programs = await fetchDay(channelId, day, options)
  if (!programs || !wanted || findProgramIndex(programs, wanted) !== -1) return programs
  for (const other of missingAdjacentDays([{ epg: programs }], day)) {
    const beside = await fetchDay(channelId, other, options)
    if (beside && findProgramIndex(beside, wanted) !== -1) return beside
  }
  return programs
}

async function fetchDay(channelId: string, day: Date, options: Options): Promise<EpgProgram[] | undefined> {
  const file = await fetchJsonWithRetry(
    deploymentFile('channels', 'epg', 'details', `${channelId}_${epgDateText(day)}_details.json`),
    options,
  )
  return file === undefined ? undefined : recordsOf(file).map(one => coerce(ProgramSchema, one) as EpgProgram)
}

/** By its id; a programme without one by its times. -1 when it isn't there. */
export function findProgramIndex(programs: readonly EpgProgram[], wanted: EpgProgram | null | undefined): number {
  if (!wanted) return -1
  return programs.findIndex(({ i, s, e }) => (wanted.i ? i === wanted.i : s === wanted.s && e === wanted.e))
}

/** With all that the file knows of it. Where the file is silent, or has no valid times, the guide's word stands. */
export function withDetails<Wanted extends EpgProgram | null | undefined>(
  wanted: Wanted,
  programs: readonly EpgProgram[],
): Wanted | EpgProgram {
  const details = programs[findProgramIndex(programs, wanted)]
  if (!details) return wanted
  const { s, e } = Number(details.s) < Number(details.e) ? details : { ...wanted }
  return { ...wanted, ...details, s, e }
}
