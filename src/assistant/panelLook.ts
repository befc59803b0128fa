/*
 * Picks the light or dark palette and the accent that goes with it from the operator's theme, and
 * adds a colour for what stands on that accent.
 */
import { useAppStore } from '../app/stores/appStore'
import { legibleOn } from '../styles/contrast'

const LIGHT = { background: '#ffffff', text: '#1b1f2a', quiet: '#5c6475', raised: '#eceff5', line: '#c9cfdb' }
const DARK = { background: '#151926', text: '#f2f4f8', quiet: '#a7afc0', raised: '#242a3b', line: '#3a4258' }

export type PanelLook = typeof LIGHT & { accent: string; onAccent: string }

/** The colours of the assistant, light or dark as the operator wants it. */
export function usePanelLook(): PanelLook {
  const torlix = useAppStore(({ application }) => application.theme?.torlix)
  // Without a theme or a setting the look is light.
  const isDark = torlix?.setIsDark === true
  // With `||` an empty accent falls back to the default too.
  const accent = (isDark ? torlix?.accent_dark : torlix?.accent_light) || '#485fe0'
  return { ...(isDark ? DARK : LIGHT), accent, onAccent: legibleOn(accent, '#ffffff') }
}
