// Prepares a media core with the streaming library before anybody wants to watch: the first start takes half the time.
import { MediaCore } from './MediaCore'

let spare: MediaCore | undefined

/** For when the application stands idle, never before. */
export function warmUpPlayback(): void {
  spare ??= new MediaCore()
  spare.prepare().catch(() => {})
}

export function acquireMediaCore(): MediaCore {
  const core = spare ?? new MediaCore()
  spare = undefined
  return core
}
