import { expect, test } from 'vitest'
import { type AudioButtonConditions, audioButtons } from './audioButtons'

const DEFAULTS: AudioButtonConditions = {
  type: 'Podcasts',
  mode: 'audio',
  hasVideo: false,
  hasNext: false,
  hasPrevious: false,
  isParentalLocked: false,
  isTabletPortrait: false,
  hasSpeed: true,
  hasFavorite: false,
  hasCasting: true,
  hasDownload: true,
  hasFullScreen: true,
}

test.each<[Partial<AudioButtonConditions>, string, string]>([
  [{ type: 'Playlist', hasVideo: true }, 'back playpause shuffle repeat rewind forward cast download', 'switch list'],
  [{ isTabletPortrait: true }, 'back playpause speed', 'list'],
  [{ hasSpeed: false, isParentalLocked: true }, 'back playpause rewind forward cast download', 'unlock list'],
  [
    { mode: 'video', hasVideo: true },
    'back hide playpause rewind forward speed cast download',
    'switch list settings fullscreen',
  ],
])('%o shows the buttons %s | %s', (conditions, round, wide) => {
  expect(audioButtons({ ...DEFAULTS, ...conditions })).toEqual({ round: round.split(' '), wide: wide.split(' ') })
})
