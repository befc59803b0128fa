// Selects the player's buttons.

export type RowButtonInputs = {
  type: string
  isPlaylist: boolean
  /**
   * Removes favorite, download and list, whatever the type.
   */
  isTrailer: boolean
  isAdPlaying: boolean
  /** The viewer may pause the title and seek in it. */
  isSeekable: boolean
  isStopped: boolean
  /** Playback is paused, possibly in a title that the viewer can't pause. */
  waitsForPlay: boolean
  /**
   * Removes rewind, forward and download, which leaves a shorter row.
   */
  isTabletPortrait: boolean
  hasPrevious: boolean
  hasNext: boolean
  hasFavorite: boolean
  hasCasting: boolean
  hasFullScreen: boolean
  isPayPerView: boolean
  isParentalLocked: boolean
  isOnline: boolean
}

export type ControlButtonKey =
  'back' | 'hide' | 'previous' | 'rewind' | 'playpause' | 'next' | 'forward' | 'favorite' | 'casting' | 'download'
export type TrailingButtonKey = 'purchase' | 'unlock' | 'list' | 'settings' | 'fullscreen'

/**
 * These types have a list button even outside a playlist, though not for a trailer.
 */
export const hasGuide = (type: string) => type === 'Channels' || type === 'CatchupTV'

const DOWNLOADABLE_TYPES = ['Movies', 'Shorts', 'Series', 'Courses']

/**
 * The result keeps the order of the entries. A name may be passed twice with conditions that
 * exclude each other, to give one button two possible places.
 */
const namesOfShown = <Name>(...entries: [name: Name, isShown: boolean][]) =>
  entries.filter(([, isShown]) => isShown).map(([name]) => name)

export function rowButtons(inputs: RowButtonInputs): { controls: ControlButtonKey[]; trailing: TrailingButtonKey[] } {
  // An ad overrides the other inputs: even "hide" and "settings" are left out.
  if (inputs.isAdPlaying) return { controls: ['back', 'playpause'], trailing: [] }
  // A stopped title loses rewind and forward but keeps playpause, which has its own condition
  // below.
  const hasSeekButtons = inputs.isSeekable && !inputs.isStopped && !inputs.isTabletPortrait
  const hasStepButtons = inputs.hasPrevious || inputs.hasNext
  const hasList =
    inputs.isPlaylist ||
    inputs.type === 'Series' ||
    inputs.type === 'Courses' ||
    (inputs.type === 'Shorts' && inputs.isOnline)
  // Rewind comes before playpause if there are no step buttons, otherwise after "next". With only
  // `hasNext`, a seekable film gets playpause, next, rewind, forward.
  return {
    controls: namesOfShown<ControlButtonKey>(
      ['back', true],
      ['hide', true],
      ['previous', inputs.hasPrevious],
      ['rewind', hasSeekButtons && !hasStepButtons],
      ['playpause', inputs.isSeekable || inputs.isStopped || inputs.waitsForPlay],
      ['next', inputs.hasNext],
      ['rewind', hasSeekButtons && hasStepButtons],
      ['forward', hasSeekButtons],
      ['favorite', inputs.hasFavorite && inputs.isOnline && inputs.type !== 'Recordings' && !inputs.isTrailer],
      ['casting', inputs.hasCasting],
      ['download', DOWNLOADABLE_TYPES.includes(inputs.type) && !inputs.isTrailer && !inputs.isTabletPortrait],
    ),
    trailing: namesOfShown<TrailingButtonKey>(
      ['purchase', inputs.isPayPerView],
      ['unlock', inputs.isParentalLocked],
      ['list', (hasList || hasGuide(inputs.type)) && !inputs.isTrailer],
      ['settings', true],
      ['fullscreen', inputs.hasFullScreen],
    ),
  }
}

/** `preferred`: the button that should get the focus if it is shown. */
export function firstFocusButton(shown: readonly string[], preferred: string | undefined): string {
  // An undefined or empty preference is skipped. "back" is returned without a look at `shown`,
  // which suits both results of `rowButtons`, as each contains it.
  return [preferred, 'playpause'].find(key => key && shown.includes(key)) ?? 'back'
}
