import { awakeTimeMs } from '../../base/app/clocks/deviceClock'
import { Event, type PlayerStartStep } from '../../base/app/event'

/** Emits an event for the measurement of start times. */
export const markStartStep = (step: PlayerStartStep): void => void Event.emit(step, { ts: Math.round(awakeTimeMs()) })
