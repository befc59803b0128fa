// A channel's programmes of one day, with all that is known of them.
import { type EpgProgram, ProgramSchema } from '../../schemas/epg'
import { settle } from '../../schemas/settle'
import { recordsOf } from '../../schemas/values'
import { deploymentFile } from '../deploymentFile'
import { fetchJsonWithRetry } from '../fetchJson'

/** The day is the device's. Nothing when the file can't be had. */
export async function fetchProgramDetails(
  channelId: string,
  day: Date,
  options?: Parameters<typeof fetchJsonWithRetry>[1],
): Promise<EpgProgram[] | undefined> {
  const date = `${String(day.getDate()).padStart(2, '0')}-${day.getMonth() + 1}-${day.getFullYear()}`
  const file = await fetchJsonWithRetry(
    deploymentFile('channels', 'epg', 'details', `${channelId}_${date}_details.json`),
    options,
  )
  return file === undefined ? undefined : recordsOf(file).map(one => settle(ProgramSchema, one) as EpgProgram)
}

/** By its id; a programme without one by its times. -1 when it isn't there. */
export function findProgramIndex(programs: readonly EpgProgram[], wanted: EpgProgram | null | undefined): number {
  if (!wanted) return -1
  return programs.findIndex(({ i, s, e }) => (wanted.i ? i === wanted.i : s === wanted.s && e === wanted.e))
}
