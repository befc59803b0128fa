import { expect, test } from 'vitest'
import { createDisableSubtitle, DISABLE_SUBTITLE_UID as OFF } from '../../service/engine/tracks'
import { audioRows, changedTrackSettings, type SettingsSelection, textRows } from './trackChoices'

const track = (uid: number, language: string, kind: string, label = '') => ({ uid, language, kind, label })
const audio = [track(0, 'en', 'audio', 'Main SURROUND'), track(1, 'qaa', 'audio', 'Commentary'), track(2, ' ', 'audio')]
const text = [
  createDisableSubtitle(),
  track(5, '', 'metadata'),
  track(6, 'de', 'subtitles'),
  track(7, 'en', 'captions'),
]

test('sounds are named by their language, and offered only where there are two', () => {
  expect(audioRows(audio, 0)).toEqual([
    { uid: 0, label: 'English (Surround)', selected: true },
    { uid: 1, label: 'Commentary', selected: false },
  ])
  expect(audioRows(audio.slice(1), 1)).toEqual([])
})

test('tracks of one language are told apart by their own names', () => {
  const named = (kind: string, labels: string[]) => labels.map((label, at) => track(at, 'en', kind, label))
  const sounds = ['English', 'English AD', 'Commentary', 'Surround']
  expect(audioRows(named('audio', sounds), 0).map(({ label }) => label)).toEqual([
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
])('with text %s showing, subtitles tick %d and captions %d', (chosen, subtitles, captions) => {
  const ticked = (kind: 'subtitles' | 'captions') =>
    textRows(text, kind, chosen).flatMap(({ uid, selected }) => (selected ? uid : []))
  expect([ticked('subtitles'), ticked('captions')]).toEqual([[subtitles], [captions]])
})

test('thumbnails are no text', () => {
  expect(textRows(text.slice(0, 2), 'subtitles', OFF)).toEqual([])
})

const opening: SettingsSelection = { audio: 1, text: OFF, aspectRatio: 'Contain' }

test.each<[Partial<SettingsSelection>, object]>([
  [{}, {}],
  [{ audio: 0 }, { 'Change Audio Language': { audio: 'en' } }],
  // The stream has lost it meanwhile.
  [{ audio: 9 }, {}],
  [{ text: 7 }, { 'Change Subtitle': { subtitles: 'en', captions: true } }],
  [{ text: undefined }, { 'Change Subtitle': { subtitles: '', captions: false } }],
  [
    { text: 6, aspectRatio: 'Cover' },
    { 'Change Subtitle': { subtitles: 'de', captions: false }, 'Change Screensize': { aspectRatio: 'Cover' } },
  ],
])('choosing %o reports and keeps %o', (choice, expected) => {
  const changes = changedTrackSettings(opening, { ...opening, ...choice }, { audio, text })
  expect(Object.fromEntries(changes.map(({ actionType, fields }) => [actionType, fields]))).toEqual(expected)
})
