import { coerce } from '../../../base/schemas/coerce'
import { type EpgProgram, ProgramSchema } from '../../../base/schemas/epg'
import { recordsOf } from '../../../base/schemas/values'
import { deploymentFileUrl } from '../deploymentFileUrl'
import { fetchJsonWithRetry } from '../fetchJson'
import { missingAdjacentDays } from './adjacentDays'
import { epgDateText } from './epgBundles'

type Options = Parameters<typeof fetchJsonWithRetry>[1]

/** Returns the programmes of `day`. If they lack `wanted`, those of an adjacent day may be returned instead. */
export async function fetchDetailedPrograms(
  channelId: string,
  day: Date,
  wanted: EpgProgram | null | undefined,
  options?: Options,
): Promise<EpgProgram[] | undefined> {
  const programs = await fetchDay(channelId, day, options)
  if (!programs || !wanted || findProgramIndex(programs, wanted) !== -1) return programs
  for (const other of missingAdjacentDays([{ epg: programs }], day)) {
    const adjacentPrograms = await fetchDay(channelId, other, options)
    if (adjacentPrograms && findProgramIndex(adjacentPrograms, wanted) !== -1) return adjacentPrograms
  }
  return programs
}

async function fetchDay(channelId: string, day: Date, options: Options): Promise<EpgProgram[] | undefined> {
  const file = await fetchJsonWithRetry(
    deploymentFileUrl('channels', 'epg', 'details', `${channelId}_${epgDateText(day)}_details.json`),
    options,
  )
  return file === undefined ? undefined : recordsOf(file).map(one => coerce(ProgramSchema, one) as EpgProgram)
}

/** Finds a programme by its id, or by its times if it has no id. Returns -1 if there is none. */
export function findProgramIndex(programs: readonly EpgProgram[], wanted: EpgProgram | null | undefined): number {
  if (!wanted) return -1
  return programs.findIndex(({ i, s, e }) => (wanted.i ? i === wanted.i : s === wanted.s && e === wanted.e))
}

/** Merges a programme with its details. The programme's value stays if these lack a field or have invalid times. */
export function withProgramDetails<Wanted extends EpgProgram | null | undefined>(
  wanted: Wanted,
  programs: readonly EpgProgram[],
): Wanted | EpgProgram {
  const details = programs[findProgramIndex(programs, wanted)]
  if (!details) return wanted
  const { s, e } = Number(details.s) < Number(details.e) ? details : { ...wanted }
  return { ...wanted, ...details, s, e }
}
