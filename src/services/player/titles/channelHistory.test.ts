import { expect, test } from 'vitest'
import { createChannelHistory } from './channelHistory'

// A letter starts that channel, and "<" is the last-channel key.
test.each([
  ['a<<', '--'],
  ['aa<', '-'],
  ['ab<<<', 'aba'],
  ['abc<<', 'bc'],
  ['abb<', 'a'],
  ['ab<c<', 'aa'],
])('in "%s" the last-channel key starts "%s"', (steps, expected) => {
  const history = createChannelHistory<string>()
  let found = ''
  for (const step of steps) {
    const entry = step === '<' ? history.getPreviousSource() : { id: step, data: step }
    if (step === '<') found += entry?.data ?? '-'
    if (entry) history.recordSourceChange(entry)
  }
  expect(found).toBe(expected)
})
