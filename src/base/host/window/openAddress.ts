// Opens addresses outside the application: web pages, app stores, and other applications by their own scheme.
import { testSwitch } from '../testSwitch'

/** If a test sets a list, addresses are added to it instead of being opened. */
const controls = testSwitch<{ opened?: string[] }>('openAddress', {})

/** Schemes that can run code, which an address from an ad server might contain. */
const SCRIPT_SCHEMES = ['javascript:', 'data:', 'vbscript:', 'blob:']

/** Opens the address in place of this page, or in the application that it belongs to. */
export const redirectTo = (address: string): void => open(address, () => window.location.assign(address))

/** Opens the address in another window, or in the application that it belongs to. */
export const openExternally = (address: string): void =>
  open(address, () => void window.open(address, '_blank', 'noopener,noreferrer'))

function open(address: string, navigate: () => void): void {
  if (!isSafe(address)) return
  if (controls.opened) controls.opened.push(address)
  else navigate()
}

function isSafe(address: string): boolean {
  try {
    return !SCRIPT_SCHEMES.includes(new URL(address).protocol)
  } catch {
    return false
  }
}
