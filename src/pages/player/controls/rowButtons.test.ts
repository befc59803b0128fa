/*
 * Checks which buttons the player's row has, in which order, and which one gets the focus first,
 * without rendering anything. A case changes a few inputs of a base film and compares the whole
 * row as one string, with a bar between the controls and the trailing buttons, so a missing, extra
 * or misplaced button fails it. The same case then checks the first focus without a preferred
 * button; a separate test covers a preferred one.
 */
import { expect, test } from 'vitest'
import { firstFocusButton, type RowButtonInputs, rowButtons } from './rowButtons'

/**
 * Cases override only the inputs they are about, so a value changed here reaches the cases that
 * don't set it.
 */
const FILM: RowButtonInputs = {
  type: 'Movies',
  isPlaylist: false,
  isTrailer: false,
  isAdPlaying: false,
  isSeekable: true,
  isStopped: false,
  waitsForPlay: false,
  isTabletPortrait: false,
  hasPrevious: false,
  hasNext: false,
  hasFavorite: true,
  hasCasting: false,
  hasFullScreen: false,
  isPayPerView: false,
  isParentalLocked: false,
  isOnline: true,
}
/**
 * Without seeking, playpause also goes unless the title is stopped or waits for play, and the
 * first focus falls to "back".
 */
const live = { type: 'Channels', isSeekable: false }

test.each<[Partial<RowButtonInputs>, string, string]>([
  [{}, 'back hide rewind playpause forward favorite download | settings', 'playpause'],
  [
    { type: 'Series', hasNext: true },
    'back hide playpause next rewind forward favorite download | list settings',
    'playpause',
  ],
  [{ type: 'Series', isTrailer: true }, 'back hide rewind playpause forward | settings', 'playpause'],
  [{ type: 'Recordings' }, 'back hide rewind playpause forward | settings', 'playpause'],
  [{ type: 'Shorts', isOnline: false }, 'back hide rewind playpause forward download | settings', 'playpause'],
  [{ ...live, hasPrevious: true, hasNext: true }, 'back hide previous next favorite | list settings', 'back'],
  [{ ...live, waitsForPlay: true }, 'back hide playpause favorite | list settings', 'playpause'],
  [{ ...live, isStopped: true }, 'back hide playpause favorite | list settings', 'playpause'],
  [
    { isPlaylist: true, hasNext: true },
    'back hide playpause next rewind forward favorite download | list settings',
    'playpause',
  ],
  [{ ...live, isAdPlaying: true }, 'back playpause | ', 'playpause'],
  [{ isStopped: true, isPayPerView: true }, 'back hide playpause favorite download | purchase settings', 'playpause'],
  [{ isStopped: true, isParentalLocked: true }, 'back hide playpause favorite download | unlock settings', 'playpause'],
  [
    { isTabletPortrait: true, hasCasting: true, hasFullScreen: true },
    'back hide playpause favorite casting | settings fullscreen',
    'playpause',
  ],
])('with %o the row has the buttons "%s" and the focus is on %s', (inputs, row, first) => {
  const { controls, trailing } = rowButtons({ ...FILM, ...inputs })
  // Without trailing buttons the string ends with the bar and a space, as the case with the ad
  // expects.
  expect(`${controls.join(' ')} | ${trailing.join(' ')}`).toBe(row)
  expect(firstFocusButton([...controls, ...trailing], undefined)).toBe(first)
})

test('the preferred button gets the focus only if the row has it', () => {
  expect(firstFocusButton(['back', 'playpause', 'list'], 'list')).toBe('list')
  expect(firstFocusButton(['back', 'playpause'], 'list')).toBe('playpause')
})
