// The keyboard shortcut that opens the form for bug reports.
import { deviceInfo } from '../../../base/host/device'

type KeyEvent = Pick<KeyboardEvent, 'ctrlKey' | 'shiftKey' | 'altKey' | 'code'>

export const matchesBugReportHotkey = ({ ctrlKey, shiftKey, altKey, code }: KeyEvent): boolean =>
  ctrlKey && shiftKey && altKey && code === 'KeyB'

const isAppleComputer = () => /mac/i.test(`${deviceInfo.platformText()} ${deviceInfo.userAgent()}`)

export const getBugReportHotkeyLabel = (isApple = isAppleComputer()): string =>
  isApple ? 'Control + Shift + Option + B' : 'Ctrl + Shift + Alt + B'
