import { expect, test } from 'vitest'
import { getBugReportHotkeyLabel, matchesBugReportHotkey } from './hotkey'

test('the shortcut depends on the physical key', () => {
  const keys = { ctrlKey: true, shiftKey: true, altKey: true, code: 'KeyB' }
  expect(matchesBugReportHotkey(keys)).toBe(true)
  expect(matchesBugReportHotkey({ ...keys, altKey: false })).toBe(false)
  expect(matchesBugReportHotkey({ ...keys, code: 'KeyN' })).toBe(false)
  expect([getBugReportHotkeyLabel(true), getBugReportHotkeyLabel(false)]).toEqual([
    'Control + Shift + Option + B',
    'Ctrl + Shift + Alt + B',
  ])
})
