// What may stand between a viewer and a title, and in which order they meet it.

export type Gate = 'upsell' | 'lock' | 'payment'

/** What a place leaves out, the player that opens asks for. */
const ORDERS = {
  /** Of a rail or a grid. An offer shows the title, so who may not see it is asked for the code first. */
  tile: ['lock', 'upsell', 'payment'],
  hero: ['upsell', 'payment'],
  /** The page of a film, a series, a course or a programme. It stays after a purchase, so that comes last. */
  videoPage: ['upsell', 'lock', 'payment'],
  /** The page of an album, a podcast, an audiobook or a playlist. What is paid for there plays at once. */
  collectionPage: ['upsell', 'payment', 'lock'],
  /** It begins on a video page, and plays where albums do. */
  podcastEpisode: ['upsell', 'lock'],
  /** A unit that is locked is named at once, and waits for the code. */
  audioService: ['upsell', 'payment'],
  player: ['upsell', 'payment', 'lock'],
} satisfies Record<string, Gate[]>

export type GateOrderKey = keyof typeof ORDERS

export type ClosedGates = { [Name in Gate]?: () => boolean }

/** The first gate that is closed there. */
export const closedGate = (place: GateOrderKey, isClosed: ClosedGates): Gate | undefined =>
  (ORDERS[place] as Gate[]).find(gate => isClosed[gate]?.())
