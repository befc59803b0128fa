import type { MediaCore } from './MediaCore'

/** The media cores that exist, even if they play nothing. */
export const mediaCores = new Set<MediaCore>()
