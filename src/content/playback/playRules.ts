// What pressing an item of a content type does: open its details, play it, or start the mini player.

const PLAYS_DIRECTLY = new Set(['Cams', 'Radios', 'Games', 'Channels'])
const DETAILS_PLAY = new Set(['Cams', 'Radios', 'Games', 'Verticals'])
// Names of menus and lists stand beside those of types.
const HAS_MINI_PLAYER = new Set(['Albums', 'Music', 'Podcasts', 'Audiobooks', 'Radios', 'Radio', 'Playlists'])

// A rail's own switch, which may be missing.
type Switch = boolean | null | undefined

export const effectivePlayDirectly = (type = '', playDirectly?: Switch) =>
  type !== 'Verticals' && (playDirectly ?? PLAYS_DIRECTLY.has(type))

export const effectiveOpenMiniPlayer = (type = '', openMiniPlayer?: Switch) =>
  HAS_MINI_PLAYER.has(type) && openMiniPlayer === true

// Types without a details page: opening the details plays.
export const navigateToDetailsPlays = (type = '') => DETAILS_PLAY.has(type)
