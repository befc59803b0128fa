// Prepares a media core with the streaming library in advance, which makes the next start faster.
import { MediaCore } from './MediaCore'

let spare: MediaCore | undefined

/** Call this while the application is idle: reading the library blocks a slow device for a moment. */
export function warmUpPlayback(): void {
  spare ??= new MediaCore()
  spare.prepare().catch(() => {})
}

export function acquireMediaCore(): MediaCore {
  const core = spare ?? new MediaCore()
  spare = undefined
  return core
}
