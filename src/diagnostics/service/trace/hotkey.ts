// The keys that open the report screen on a computer.
import { pageGlobal } from '../../../host/page'

type KeyEvent = Pick<KeyboardEvent, 'ctrlKey' | 'shiftKey' | 'altKey' | 'code'>

export const matchesBugReportHotkey = ({ ctrlKey, shiftKey, altKey, code }: KeyEvent): boolean =>
  ctrlKey && shiftKey && altKey && code === 'KeyB'

function isAppleComputer(): boolean {
  const browser = pageGlobal('navigator') as Navigator | undefined
  return /mac/i.test(`${browser?.platform} ${browser?.userAgent}`)
}

export const getBugReportHotkeyLabel = (isApple = isAppleComputer()): string =>
  isApple ? 'Control + Shift + Option + B' : 'Ctrl + Shift + Alt + B'
