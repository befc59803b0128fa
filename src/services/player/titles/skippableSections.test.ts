import { expect, test } from 'vitest'
import { setTranslations } from '../../../base/app/texts/texts'
import { skippableSectionsOf } from './skippableSections'
import type { VideoTitle } from './videoTitle'

const title = (more: Partial<VideoTitle>, skip: unknown) =>
  ({ type: 'Movies', unit: { _id: 'm', streams: { skip } }, ...more }) as VideoTitle
const INTRO = { start_seconds: '5', end_seconds: 20, translations: [{ l: 'English', t: 'Skip intro' }] }

setTranslations([{ language: 'English' }])

test.each<[string, Partial<VideoTitle>, unknown, object[]]>([
  ['a film', {}, [INTRO], [{ start: 5, end: 20, label: 'Skip intro' }]],
  [
    'a film without a label in the selected language',
    {},
    [{ ...INTRO, translations: [] }],
    [{ start: 5, end: 20, label: 'Skip' }],
  ],
  ['a film whose section has no end', {}, [{ start_seconds: 5 }], []],
  ['a trailer', { isTrailer: true }, [INTRO], []],
  ['a short', { type: 'Shorts' }, [INTRO], []],
  ['a film without markers', {}, null, []],
])('the skippable sections of %s', (_, more, skip, expected) => {
  expect(skippableSectionsOf(title(more, skip))).toEqual(expected)
})
