/*
 * Puts one small file with a header, a note, mixed line ends and a broken time through the reader
 * and compares the whole list, so a block wrongly kept or lost fails it.
 */
import { expect, test } from 'vitest'
import { parseWebVtt } from './webVtt'

test('cues are read with or without hours, names and settings, and their markup is dropped', () => {
  const file = [
    '\ufeffWEBVTT',
    'NOTE nothing to show',
    'one\r\n00:01.500 --> 00:03.000 line:0\r\n<i>Tom &amp; Ada</i>\r\n<img src=x onerror=alert(1)>&lt;3',
    '01:00:00,000 --> 01:00:04,000\nsheet.jpg#xywh=0,0,160,90',
    'broken --> 00:05.000\nnever',
  ].join('\n\n')
  expect(parseWebVtt(file)).toEqual([
    { startTime: 1.5, endTime: 3, content: 'Tom & Ada\n<3' },
    { startTime: 3600, endTime: 3604, content: 'sheet.jpg#xywh=0,0,160,90' },
  ])
})
