import { expect, test } from 'vitest'
import { createChannelHistory } from './channelHistory'

// Each letter starts that channel. "<" is the last-channel key, which starts the channel that the history returns.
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
