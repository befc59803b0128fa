import { expect, test } from 'vitest'
import { hashtagsOf } from './ContentInfo'
import { minutesAndSeconds } from './ReelProgressBar'

test('the first five tags in the language show, with one "#" each', () => {
  const tags = ['#sea', 'harbour', '', '#', 'tide', 'night', 'boats'].map(t => ({ l: 'English', t }))
  expect(hashtagsOf([{ l: 'Deutsch', t: 'Meer' }, ...tags], 'English')).toEqual([
    '#sea',
    '#harbour',
    '#',
    '#tide',
    '#night',
  ])
  expect(hashtagsOf(tags, 'Deutsch')).toEqual([])
})

test.each([
  [45.9, '0:45'],
  [3725, '62:05'],
  [-1, '0:00'],
])('%d seconds read %s', (time, text) => expect(minutesAndSeconds(time)).toBe(text))
