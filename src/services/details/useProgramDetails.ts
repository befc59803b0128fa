// Loads the details of a programme from a file of its channel.
import { useEffect, useState } from 'react'
import { serviceTimeMs } from '../../base/app/clocks/serviceClock'
import type { EpgProgram } from '../../base/schemas/epg'
import { fetchDetailedPrograms } from '../content/guide/programDetails'

const PROGRAM_DETAILS_RETRY_DELAY_MS = 400
const PROGRAM_DETAILS_LOAD_TIMEOUT_MS = 10_000

/** "empty": the programme has no id, or isn't in the file. */
export type ProgramDetailsState = { status: 'loading' | 'empty' | 'error' } | { status: 'ready'; program: EpgProgram }

const LOADING: ProgramDetailsState = { status: 'loading' }

/** The day on which the programme starts, or else today. */
export const dayOfProgram = (program: EpgProgram | null | undefined): Date =>
  new Date(program?.s ? Number(program.s) * 1000 : serviceTimeMs())

function resolveProgramDetails(file: EpgProgram[] | undefined, programId: string): ProgramDetailsState {
  const program = file?.find(({ i }) => i === programId)
  return program ? { status: 'ready', program } : { status: file ? 'empty' : 'error' }
}

/** Reports "error" after a timeout. A response that arrives later still replaces it. */
export function useProgramDetails(channelId: string, { i, s }: EpgProgram): ProgramDetailsState {
  const [state, setState] = useState(LOADING)
  useEffect(() => {
    if (!i) return setState({ status: 'empty' })
    setState(LOADING)
    const request = new AbortController()
    const { signal } = request
    const timeout = setTimeout(() => setState({ status: 'error' }), PROGRAM_DETAILS_LOAD_TIMEOUT_MS)
    const options = { retryDelayMs: PROGRAM_DETAILS_RETRY_DELAY_MS, init: { signal } }
    const wanted = { i, s }
    void fetchDetailedPrograms(channelId, dayOfProgram(wanted), wanted, options).then(file => {
      clearTimeout(timeout)
      if (!signal.aborted) setState(resolveProgramDetails(file, i))
    })
    return () => {
      clearTimeout(timeout)
      request.abort()
    }
  }, [channelId, i, s])
  return state
}
