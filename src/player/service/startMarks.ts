import { Event } from '../../app/event'

/** Tells whoever measures a start how far it has got. */
export const markStartStep = (name: string): void => void Event.emit(name, { ts: Date.now() })
