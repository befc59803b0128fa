import { renderToStaticMarkup } from 'react-dom/server'
import { expect, test } from 'vitest'
import { a11yProps } from '../../base/app/testId'
import { Pressable } from './Pressable'

test('an accessibility label is read out, unless it only repeats the test id', () => {
  const named = a11yProps(['row', 'button'])
  expect(renderToStaticMarkup(<Pressable {...named}>Bridge opens</Pressable>)).not.toContain('aria-label')
  expect(renderToStaticMarkup(<Pressable {...named} accessibilityLabel="Play" />)).toContain('aria-label="Play"')
  expect(renderToStaticMarkup(<Pressable testID="ad" accessibilityLabel="ad" />)).toContain('aria-label="ad"')
})
