// The search history of the current profile, newest first.
import { profileStore } from '../../../base/app/stores/profileStore'
import { submitProfileChange } from '../documentSync'

export const getSearchHistory = (): string[] => profileStore.getState().currentProfile.searches ?? []

export function addSearchToHistory(query: string): void {
  const text = query.trim()
  if (text && getSearchHistory()[0] !== text) void submitProfileChange({ kind: 'search', text, desired: true })
}

export function removeSearchFromHistory(text: string): void {
  if (getSearchHistory().includes(text)) void submitProfileChange({ kind: 'search', text, desired: false })
}
