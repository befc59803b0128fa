import { useAppStore } from '../../base/app/stores/appStore'
import { legibleColorOn } from '../../kit/styles/contrast'

const LIGHT = {
  background: '#ffffff',
  text: '#1b1f2a',
  mutedText: '#5c6475',
  raisedBackground: '#eceff5',
  border: '#c9cfdb',
}
const DARK = {
  background: '#151926',
  text: '#f2f4f8',
  mutedText: '#a7afc0',
  raisedBackground: '#242a3b',
  border: '#3a4258',
}

export type AssistantColors = typeof LIGHT & { accent: string; onAccent: string }

/** The assistant's colours, light or dark as chosen by the operator. */
export function useAssistantColors(): AssistantColors {
  const torlix = useAppStore(({ application }) => application.theme?.torlix)
  const isDark = torlix?.setIsDark === true
  const accent = (isDark ? torlix?.accent_dark : torlix?.accent_light) || '#485fe0'
  return { ...(isDark ? DARK : LIGHT), accent, onAccent: legibleColorOn(accent, '#ffffff') }
}
