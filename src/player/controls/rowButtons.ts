// Which buttons the player's row has, in their order. Each is known by its focus key.

export type RowButtonInputs = {
  type: string
  isPlaylist: boolean
  isTrailer: boolean
  isAdPlaying: boolean
  /** It can be paused, and moved in. */
  isSeekable: boolean
  isStopped: boolean
  /** Also what can't be paused here stands still, when a call pauses it or a browser refuses to start it. */
  waitsForPlay: boolean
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

/** These players have the programme strip, and the channels as their list. */
export const hasGuide = (type: string) => type === 'Channels' || type === 'CatchupTV'

/** Whether one is offered is the button's own business. */
const DOWNLOADED = ['Movies', 'Shorts', 'Series', 'Courses']

const only = <Name>(...entries: [name: Name, isShown: boolean][]) =>
  entries.filter(([, isShown]) => isShown).map(([name]) => name)

export function rowButtons(now: RowButtonInputs): { controls: ControlButtonKey[]; lists: TrailingButtonKey[] } {
  if (now.isAdPlaying) return { controls: ['back', 'playpause'], lists: [] }
  const seeks = now.isSeekable && !now.isStopped && !now.isTabletPortrait
  const steps = now.hasPrevious || now.hasNext
  const hasList =
    now.isPlaylist || now.type === 'Series' || now.type === 'Courses' || (now.type === 'Shorts' && now.isOnline)
  return {
    controls: only<ControlButtonKey>(
      ['back', true],
      ['hide', true],
      ['previous', now.hasPrevious],
      ['rewind', seeks && !steps],
      ['playpause', now.isSeekable || now.isStopped || now.waitsForPlay],
      ['next', now.hasNext],
      ['rewind', seeks && steps],
      ['forward', seeks],
      ['favorite', now.hasFavorite && now.isOnline && now.type !== 'Recordings' && !now.isTrailer],
      ['casting', now.hasCasting],
      ['download', DOWNLOADED.includes(now.type) && !now.isTrailer && !now.isTabletPortrait],
    ),
    lists: only<TrailingButtonKey>(
      ['purchase', now.isPayPerView],
      ['unlock', now.isParentalLocked],
      ['list', (hasList || hasGuide(now.type)) && !now.isTrailer],
      ['settings', true],
      ['fullscreen', now.hasFullScreen],
    ),
  }
}

/** `wanted`: a button that the viewer comes back to, or whose key was pressed. */
export function firstFocusButton(shown: readonly string[], wanted: string | undefined): string {
  return [wanted, 'playpause'].find(key => key && shown.includes(key)) ?? 'back'
}
