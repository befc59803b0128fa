// The look of the controls over a reel, with sizes in design units.
export const NEXT_UP_CARD_FADE_MS = 250

export const EPISODE_DOT_SIZE = 5
export const EPISODE_DOT_ACTIVE_WIDTH = 18
export const EPISODE_DOT_GAP = 5

/** Used if the theme has no background for focused buttons. */
export const REELS_ACCENT_BLUE = '#485FE0'
export const REELS_WHITE = '#FFFFFF'
export const REELS_DESC_WHITE = 'rgba(255,255,255,0.8)'
export const REELS_INACTIVE_TAB_WHITE = 'rgba(255,255,255,0.55)'
export const REELS_HINT_WHITE = 'rgba(255,255,255,0.4)'
export const REELS_ACTION_BTN_BG = 'rgba(255,255,255,0.15)'
export const REELS_CARD_BG = 'rgba(255,255,255,0.2)'
