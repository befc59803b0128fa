import type { MediaCore } from './MediaCore'

/** All media cores that exist: those of films, previews and the audio service, and the prewarmed one. */
export const mediaCores = new Set<MediaCore>()
