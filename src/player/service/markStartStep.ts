import { awakeTimeMs } from '../../app/clocks/deviceClock'
import { Event } from '../../app/event'

/** Emits an event for the measurement of start times, with the time at which a player's start has reached this step. */
export const markStartStep = (name: string): void => void Event.emit(name, { ts: Math.round(awakeTimeMs()) })
