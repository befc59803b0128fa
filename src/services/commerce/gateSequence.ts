// The gates between a viewer and a title, and in which sequence they are checked.

export type Gate = 'upsell' | 'lock' | 'payment'

/**
 * The gates for a press in each part of the application. Gates that a sequence leaves out are checked by the player
 * that opens.
 */
const GATE_SEQUENCES = {
  /** A tile of a rail or a grid. The parental code comes first, because an offer would show the locked title. */
  tile: ['lock', 'upsell', 'payment'],
  hero: ['upsell', 'payment'],
  /**
   * The page of a film, a series, a course or a programme. It stays open after a purchase, so the payment comes last.
   */
  videoPage: ['upsell', 'lock', 'payment'],
  /**
   * The page of an album, a podcast, an audiobook or a playlist. A purchase there starts playback at once, so the
   * parental code comes last.
   */
  collectionPage: ['upsell', 'payment', 'lock'],
  /** The episode is pressed on a video page, but the audio player plays it and checks the payment. */
  podcastEpisode: ['upsell', 'lock'],
  /** The audio player shows a locked unit at once, and then waits for the parental code. */
  audioService: ['upsell', 'payment'],
  player: ['upsell', 'payment', 'lock'],
} satisfies Record<string, Gate[]>

export type GateSequenceName = keyof typeof GATE_SEQUENCES

export type GateChecks = { [Name in Gate]?: () => boolean }

/** The first closed gate of the sequence. */
export const findClosedGate = (sequence: GateSequenceName, isClosed: GateChecks): Gate | undefined =>
  (GATE_SEQUENCES[sequence] as Gate[]).find(gate => isClosed[gate]?.())
