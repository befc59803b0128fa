/** Leaves out the wallet's built-in menu entries, even if the operator has enabled the wallet. */
export const WALLET_MENU_HIDDEN = true

/** From this share of its duration on, an item counts as watched. */
export const WATCHED_THRESHOLD = 0.95

export const SEARCH_MIN_QUERY_LENGTH = 3
export const SEARCH_DEBOUNCE_MS = 250
export const SEARCH_RAIL_RESULT_LIMIT = 30
export const SHOW_MORE_ITEM_THRESHOLD = 25

/** The delay between the last seek and the automatic resumption of playback. */
export const PLAYER_AUTO_RESUME_TIMEOUT_MS = 1000
export const HIDE_CONTROLS_TIMEOUT_MS = 5000
export const AUDIO_CONTROLS_TIMEOUT_MS = HIDE_CONTROLS_TIMEOUT_MS
export const HERO_AUTOPLAY_TIMEOUT_MS = 8000
export const REQUEST_TIMEOUT_MS = 10_000
/** A time limit for data that the application can replace or do without. */
export const OFFLINE_FALLBACK_MS = 5000
/** How long a poster must have the focus before it unfolds into a wide card. */
export const MORPH_DELAY_MS = 500
/** The default delay before an unfolded card plays its preview. */
export const PLAY_AFTER_MORPH_MS = 2000
/** The default delay before a focused tile plays its preview. */
export const PLAYER_TILE_AUTOPLAY_MS = 2000
/** The time between two steps while a seek key is held. */
export const LONG_SEEK_INTERVAL_MS = 100
/** The interval between automatic saves of the playback position. */
export const PROFILE_UPDATE_TIMEOUT_MS = 10000

/** A live stream that is left earlier than this usually doesn't count as watched. */
export const LIVE_EDGE_MIN_WATCH_MS = 60000
/** If a video is skipped within this time after it began to play, the skip doesn't save its position. */
export const NEXT_PREV_NON_LIVE_DWELL_MS = 2000
/** If a song is skipped within this time after its start, the skip doesn't save its progress. */
export const ALBUM_NEXT_PREV_DWELL_MS = 10000

/** The value of `playerHost` in the audio store while a page shows the audio player's video. */
export const THEO_PORTAL_KEY = 'audio-player-theoplayer'
export const OPEN_AUDIO_MINI_PLAYER_EVENT = 'openAudioMiniPlayer'

/** A longer delay overflows in `setTimeout`, which then fires too early. */
export const LONGEST_TIMER_MS = 2 ** 31 - 1

export const SWIPER_ANIMATION_DURATION_MS = 700
export const RAIL_FADE_DURATION_MS = 150
/** The opacity of faded elements. It isn't 0, because a browser may drop the compositor layer of invisible ones. */
export const FADED_OUT_OPACITY = 0.011
export const FOCUS_SCALE = 1.08
/** Default distance of the focused tile from the top of the window, in design units. */
export const FOCUSED_TILE_TOP = 200

/** `key` is the text key of the option's label. */
export const SCREEN_SIZE_OPTIONS = [
  { key: 'contain', value: 'Contain' },
  { key: 'cover', value: 'Cover' },
  { key: 'stretch', value: 'Stretch' },
] as const
