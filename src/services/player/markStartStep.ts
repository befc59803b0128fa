import { awakeTimeMs } from '../../base/app/clocks/deviceClock'
import { Event } from '../../base/app/event'

/** Emits an event for the measurement of start times, with the time at which a player's start has reached this step. */
export const markStartStep = (name: string): void => void Event.emit(name, { ts: Math.round(awakeTimeMs()) })
