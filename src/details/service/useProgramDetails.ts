// All that is known of a programme, from its channel's file of the day.
import { useEffect, useState } from 'react'
import { serviceTimeMs } from '../../app/clocks/serviceClock'
import { fetchProgramDetails } from '../../content/guide/programDetails'
import type { EpgProgram } from '../../schemas/epg'

const PROGRAM_DETAILS_RETRY_DELAY_MS = 400
const PROGRAM_DETAILS_LOAD_TIMEOUT_MS = 10_000

/** "empty": the file came, without the programme. */
export type ProgramDetailsState = { status: 'loading' | 'empty' | 'error' } | { status: 'ready'; program: EpgProgram }

const LOADING: ProgramDetailsState = { status: 'loading' }

/** Its own start says in which day's file a programme is, whatever the time is now, and whichever day a guide shows. */
export const dayOf = (program: EpgProgram | null | undefined): Date =>
  new Date(program?.s ? Number(program.s) * 1000 : serviceTimeMs())

function resolveProgramDetails(file: EpgProgram[] | undefined, programId: string): ProgramDetailsState {
  const program = file?.find(({ i }) => i === programId)
  return program ? { status: 'ready', program } : { status: file ? 'empty' : 'error' }
}

/** After the time limit it says "error"; an answer that still comes then replaces that. */
export function useProgramDetails(channelId: string, { i, s }: EpgProgram): ProgramDetailsState {
  const [state, setState] = useState(LOADING)
  useEffect(() => {
    if (!i) return setState({ status: 'empty' })
    setState(LOADING)
    const request = new AbortController()
    const { signal } = request
    const limit = setTimeout(() => setState({ status: 'error' }), PROGRAM_DETAILS_LOAD_TIMEOUT_MS)
    const options = { retryDelayMs: PROGRAM_DETAILS_RETRY_DELAY_MS, init: { signal } }
    const wanted = { i, s }
    void fetchProgramDetails(channelId, dayOf(wanted), wanted, options).then(file => {
      clearTimeout(limit)
      if (!signal.aborted) setState(resolveProgramDetails(file, i))
    })
    return () => {
      clearTimeout(limit)
      request.abort()
    }
  }, [channelId, i, s])
  return state
}
