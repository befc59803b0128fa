// Leads out of the application: to a web page, a store, or another application by its own scheme.
import { testSwitch } from '../testSwitch'

/** A test that gives a list finds the addresses in it, and nothing opens. */
const given = testSwitch<{ opened?: string[] }>('openAddress', {})

/** Addresses come with the operator's data. These schemes would run inside this very page. */
const SCRIPT_SCHEMES = ['javascript:', 'data:', 'vbscript:', 'blob:']

/** This page gives way to the address. */
export const redirectTo = (address: string): void => open(address, () => window.location.assign(address))

/** The address opens in another window, or in the application that it belongs to. This page stays. */
export const openExternally = (address: string): void =>
  open(address, () => void window.open(address, '_blank', 'noopener,noreferrer'))

function open(address: string, lead: () => void): void {
  if (!isSafe(address)) return
  if (given.opened) given.opened.push(address)
  else lead()
}

function isSafe(address: string): boolean {
  try {
    return !SCRIPT_SCHEMES.includes(new URL(address).protocol)
  } catch {
    return false
  }
}
