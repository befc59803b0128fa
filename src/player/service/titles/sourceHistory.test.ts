import { expect, test } from 'vitest'
import { createSourceHistory } from './sourceHistory'

// A letter is a start, "<" the last-channel key, which starts what it finds.
test.each([
  ['a<<', '--'],
  ['aa<', '-'],
  ['ab<<<', 'aba'],
  ['abc<<', 'bc'],
  ['abb<', 'a'],
  ['ab<c<', 'aa'],
])('"%s" leads back to "%s"', (steps, expected) => {
  const history = createSourceHistory<string>()
  let found = ''
  for (const step of steps) {
    const entry = step === '<' ? history.getPreviousSource() : { id: step, data: step }
    if (step === '<') found += entry?.data ?? '-'
    if (entry) history.recordSourceChange(entry)
  }
  expect(found).toBe(expected)
})
