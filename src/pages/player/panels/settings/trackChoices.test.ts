import { expect, test } from 'vitest'
import { createDisableSubtitle, DISABLE_SUBTITLE_UID as OFF } from '../../../../services/player/engine/tracks'
import { audioRows, changedTrackSettings, type SettingsSelection, textRows } from './trackChoices'

const track = (uid: number, language: string, kind: string, label = '') => ({ uid, language, kind, label })
const audio = [track(0, 'en', 'audio', 'Main SURROUND'), track(1, 'qaa', 'audio', 'Commentary'), track(2, ' ', 'audio')]
const text = [
  createDisableSubtitle(),
  track(5, '', 'metadata'),
  track(6, 'de', 'subtitles'),
  track(7, 'en', 'captions'),
]

test('audio tracks are named by their language, and only offered if there are at least two', () => {
  expect(audioRows(audio, 0)).toEqual([
    { uid: 0, label: 'English (Surround)', selected: true },
    { uid: 1, label: 'Commentary', selected: false },
  ])
  expect(audioRows(audio.slice(1), 1)).toEqual([])
})

test('tracks of the same language are distinguished by their labels', () => {
  const named = (kind: string, labels: string[]) => labels.map((label, at) => track(at, 'en', kind, label))
  const labels = ['English', 'English AD', 'Commentary', 'Surround']
  expect(audioRows(named('audio', labels), 0).map(({ label }) => label)).toEqual([
    'English',
    'English AD',
    'English (Commentary)',
    'English (Surround)',
  ])
  const [, ...texts] = textRows(named('subtitles', ['', 'forced']), 'subtitles', 0)
  expect(texts.map(({ label }) => label)).toEqual(['English', 'English (forced)'])
})

test.each([
  [6, 6, OFF],
  [7, OFF, 7],
  [OFF, OFF, OFF],
  [undefined, OFF, OFF],
])(
  'with text track %s active, track %d is selected for subtitles and %d for captions',
  (chosen, subtitles, captions) => {
    const selectedIn = (kind: 'subtitles' | 'captions') =>
      textRows(text, kind, chosen).flatMap(({ uid, selected }) => (selected ? uid : []))
    expect([selectedIn('subtitles'), selectedIn('captions')]).toEqual([[subtitles], [captions]])
  },
)

test('a thumbnail track is not offered as subtitles', () => {
  expect(textRows(text.slice(0, 2), 'subtitles', OFF)).toEqual([])
})

const initialSelection: SettingsSelection = { audio: 1, text: OFF, aspectRatio: 'Contain' }

test.each<[Partial<SettingsSelection>, object]>([
  [{}, {}],
  [{ audio: 0 }, { 'Change Audio Language': { audio: 'en' } }],
  // The stream no longer has this track.
  [{ audio: 9 }, {}],
  [{ text: 7 }, { 'Change Subtitle': { subtitles: 'en', captions: true } }],
  [{ text: undefined }, { 'Change Subtitle': { subtitles: '', captions: false } }],
  [
    { text: 6, aspectRatio: 'Cover' },
    { 'Change Subtitle': { subtitles: 'de', captions: false }, 'Change Screensize': { aspectRatio: 'Cover' } },
  ],
])('the choice %o is reported, and saved to the profile as %o', (choice, expected) => {
  const changes = changedTrackSettings(initialSelection, { ...initialSelection, ...choice }, { audio, text })
  expect(Object.fromEntries(changes.map(({ actionType, fields }) => [actionType, fields]))).toEqual(expected)
})
