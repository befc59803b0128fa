// The gates between a viewer and a title, and in which sequence they are checked.

export type Gate = 'upsell' | 'lock' | 'payment'

const GATE_SEQUENCES = {
  /** A tile of a rail or a grid. The parental code comes first, because a purchase offer shows the title. */
  tile: ['lock', 'upsell', 'payment'],
  hero: ['upsell', 'payment'],
  /** The details page of a video. */
  videoPage: ['upsell', 'lock', 'payment'],
  /** The page of an album, a podcast, an audiobook or a playlist. */
  collectionPage: ['upsell', 'payment', 'lock'],
  /** Without the payment, which the audio player checks. */
  podcastEpisode: ['upsell', 'lock'],
  /** Without the lock: the audio player shows a locked unit at once, and then waits for the parental code. */
  audioService: ['upsell', 'payment'],
  player: ['upsell', 'payment', 'lock'],
} satisfies Record<string, Gate[]>

export type GateSequenceName = keyof typeof GATE_SEQUENCES

export type GateChecks = { [Name in Gate]?: () => boolean }

export const findClosedGate = (sequence: GateSequenceName, isClosed: GateChecks): Gate | undefined =>
  (GATE_SEQUENCES[sequence] as Gate[]).find(gate => isClosed[gate]?.())
