import { notifyCrashReporting } from '../../diagnostics/crashReporting'
import type { Emit, MediaEventName, MediaListener } from './mediaTypes'

/** An event emitter that still calls the other listeners if one throws. */
export function createMediaEvents() {
  const listeners = new Map<MediaEventName, Set<MediaListener<never>>>()
  const reported = new WeakSet<MediaListener<never>>()
  const emit: Emit = (type, details) => {
    for (const listener of [...(listeners.get(type) ?? [])]) {
      try {
        listener({ ...details, type } as never)
      } catch (error) {
        // Reported once for each listener, as `timeupdate` comes several times a second.
        if (!reported.has(listener)) notifyCrashReporting(error, { playerEvent: type })
        reported.add(listener)
      }
    }
  }
  return {
    emit,
    add<Name extends MediaEventName>(type: Name, listener: MediaListener<Name>): void {
      listeners.set(type, (listeners.get(type) ?? new Set()).add(listener))
    },
    remove<Name extends MediaEventName>(type: Name, listener: MediaListener<Name>): void {
      listeners.get(type)?.delete(listener)
    },
    clear: (): void => listeners.clear(),
  }
}
