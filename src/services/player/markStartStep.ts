import { awakeTimeMs } from '../../base/app/clocks/deviceClock'
import { Event, type StartStep } from '../../base/app/event'

/** Emits an event for the measurement of start times, with the time at which a player's start has reached this step. */
export const markStartStep = (step: StartStep): void => void Event.emit(step, { ts: Math.round(awakeTimeMs()) })
