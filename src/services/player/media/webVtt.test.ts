import { expect, test } from 'vitest'
import { parseWebVtt } from './webVtt'

test('cues are read with or without hours, names and settings, and their markup is dropped', () => {
  const file = [
    '\ufeffWEBVTT',
    'NOTE nothing to show',
    'one\r\n00:01.500 --> 00:03.000 line:0\r\n<i>Tom &amp; Ada</i>\r\n<img src=x onerror=alert(1)>&lt;3',
    '01:00:00,000 --> 01:00:04,000\nsheet.jpg#xywh=0,0,160,90',
    'broken --> 00:05.000\nnever',
    '00:06.000 --> 00:07.000\nIt&#39;s caf&eacute; &#x266A;&nbsp;&lt;i&gt; A&B &copy=1 &amp;#39;',
  ].join('\n\n')
  expect(parseWebVtt(file)).toEqual([
    { startTime: 1.5, endTime: 3, content: 'Tom & Ada\n<3' },
    { startTime: 3600, endTime: 3604, content: 'sheet.jpg#xywh=0,0,160,90' },
    { startTime: 6, endTime: 7, content: "It's café ♪\u00a0<i> A&B &copy=1 &#39;" },
  ])
})

test('a cue without an empty line before it is still a cue of its own', () => {
  const timing = (second: number) => `00:00:0${second},000 --> 00:00:0${second + 1},000`
  const textsOf = (...lines: string[]) => parseWebVtt(lines.join('\n')).map(({ content }) => content)
  expect(textsOf('WEBVTT', timing(1), 'One', 'more', timing(2), '1984', timing(3), 'Three')).toEqual([
    'One\nmore',
    '1984',
    'Three',
  ])
  expect(textsOf('1', timing(1), 'One', '2', timing(2), '3', ' ', '3', timing(3), '4')).toEqual(['One', '3', '4'])
})

test('a "<" without a tag is kept, and many of them are read quickly', () => {
  const many = '<'.repeat(200_000)
  expect(parseWebVtt(`00:01.000 --> 00:02.000\nI <3 <i>you</i> ${many}`)[0]?.content).toBe(`I <3 you ${many}`)
})
