// What pressing an item of a content type does: open its details, play it, or start the mini player.

const PLAYS_DIRECTLY = new Set(['Cams', 'Radios', 'Games', 'Channels'])
const DETAILS_PLAY = new Set(['Cams', 'Radios', 'Games', 'Verticals'])
// Names of menus and lists stand beside those of types.
const HAS_MINI_PLAYER = new Set(['Albums', 'Music', 'Podcasts', 'Audiobooks', 'Radios', 'Radio', 'Playlists'])

// The switches are the rail's own, from the descriptor; they may be missing, or have come as text.
const isOn = (value: unknown) => String(value) === 'true'
const isOff = (value: unknown) => String(value) === 'false'

export const effectivePlayDirectly = (type = '', playDirectly?: unknown) =>
  type !== 'Verticals' && (isOn(playDirectly) || (PLAYS_DIRECTLY.has(type) && !isOff(playDirectly)))

export const effectiveOpenMiniPlayer = (type = '', openMiniPlayer?: unknown) =>
  HAS_MINI_PLAYER.has(type) && isOn(openMiniPlayer)

// Types without a details page: opening the details plays.
export const navigateToDetailsPlays = (type = '') => DETAILS_PLAY.has(type)
