// Fixed values that several parts of the application share. Times are milliseconds where the name ends in MS.

/** End-to-end tests: nothing plays by itself, progress stands still, the device limit is off. */
export const IS_E2E = false

export const WALLET_MENU_HIDDEN = true

/** The share of an item's duration from which it counts as watched. */
export const WATCHED_THRESHOLD = 0.95

export const SEARCH_MIN_QUERY_LENGTH = 3
export const SEARCH_DEBOUNCE_MS = 250
export const SEARCH_RAIL_RESULT_LIMIT = 30
/** A longer rail starts with a "More" tile and shows this many items. */
export const SHOW_MORE_ITEM_THRESHOLD = 25

export const PLAYER_AUTO_RESUME_TIMEOUT_MS = 1000
export const HIDE_CONTROLS_TIMEOUT_MS = 5000
export const AUDIO_CONTROLS_TIMEOUT_MS = HIDE_CONTROLS_TIMEOUT_MS
export const HERO_AUTOPLAY_TIMEOUT_MS = 8000
/** A request for what a screen shows counts as failed after this. */
export const REQUEST_TIMEOUT_MS = 10_000
/** A network may lead nowhere, and is long in saying so. After this, what is on the device stands in. */
export const OFFLINE_FALLBACK_MS = 5000
export const MORPH_DELAY_MS = 500
export const PLAY_AFTER_MORPH_MS = 2000
export const PLAYER_TILE_AUTOPLAY_MS = 2000
export const LONG_SEEK_INTERVAL_MS = 100
/** How often playback writes the watching progress. */
export const PROFILE_UPDATE_TIMEOUT_MS = 10000

/**
 * How long something must have played before leaving it counts as watching it: live; other items; songs of an album.
 */
export const LIVE_EDGE_MIN_WATCH_MS = 60000
export const NEXT_PREV_NON_LIVE_DWELL_MS = 2000
export const ALBUM_NEXT_PREV_DWELL_MS = 10000

/** The view slot in which the audio player's engine is drawn. */
export const THEO_PORTAL_KEY = 'audio-player-theoplayer'
export const OPEN_AUDIO_MINI_PLAYER_EVENT = 'openAudioMiniPlayer'

/** A timer that is set for longer goes off at once. */
export const LONGEST_TIMER_MS = 2 ** 31 - 1

export const SWIPER_ANIMATION_DURATION_MS = 700
export const RAIL_FADE_DURATION_MS = 150
export const FOCUS_SCALE = 1.08

/** `key` is the label's text key, `value` what the player store's `aspectRatio` holds. */
export const SCREEN_SIZE_OPTIONS = [
  { key: 'contain', value: 'Contain' },
  { key: 'cover', value: 'Cover' },
  { key: 'stretch', value: 'Stretch' },
] as const
