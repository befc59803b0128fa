// All that is known of a programme, from its channel's file of the day.
import { useEffect, useState } from 'react'
import { serviceTime } from '../../app/clocks/serviceClock'
import { epgStore } from '../../app/stores/epgStore'
import { fetchProgramDetails, findProgramIndex } from '../../content/guide/programDetails'
import { programsOf } from '../../content/guide/programsOf'
import type { EpgProgram } from '../../schemas/epg'

const PROGRAM_DETAILS_RETRY_DELAY_MS = 400
const PROGRAM_DETAILS_LOAD_TIMEOUT_MS = 10_000

/** "empty": the file came, without the programme. */
export type ProgramDetailsState = { status: 'loading' | 'empty' | 'error' } | { status: 'ready'; program: EpgProgram }

const LOADING: ProgramDetailsState = { status: 'loading' }

/** Today for a programme of today, also while a guide below the player shows another day. */
export function dayOf(channelId: string, program: EpgProgram | null | undefined): Date {
  const isToday = findProgramIndex(programsOf({ _id: channelId }).programList, program) !== -1
  const { epgOffSetDay } = epgStore.getState()
  // From a list that was opened before midnight.
  if (!isToday && epgOffSetDay === 0 && program?.s) return new Date(Number(program.s) * 1000)
  const day = new Date(serviceTime())
  day.setDate(day.getDate() + (isToday ? 0 : epgOffSetDay))
  return day
}

function resolveProgramDetails(file: EpgProgram[] | undefined, programId: string): ProgramDetailsState {
  const program = file?.find(({ i }) => i === programId)
  return program ? { status: 'ready', program } : { status: file ? 'empty' : 'error' }
}

/** After the time limit it says "error"; an answer that still comes then replaces that. */
export function useProgramDetails(channelId: string, programId: string | undefined): ProgramDetailsState {
  const [state, setState] = useState(LOADING)
  useEffect(() => {
    if (!programId) return setState({ status: 'empty' })
    setState(LOADING)
    const request = new AbortController()
    const { signal } = request
    const limit = setTimeout(() => setState({ status: 'error' }), PROGRAM_DETAILS_LOAD_TIMEOUT_MS)
    const options = { retryDelayMs: PROGRAM_DETAILS_RETRY_DELAY_MS, init: { signal } }
    const wanted = { i: programId }
    void fetchProgramDetails(channelId, dayOf(channelId, wanted), wanted, options).then(file => {
      clearTimeout(limit)
      if (!signal.aborted) setState(resolveProgramDetails(file, programId))
    })
    return () => {
      clearTimeout(limit)
      request.abort()
    }
  }, [channelId, programId])
  return state
}
