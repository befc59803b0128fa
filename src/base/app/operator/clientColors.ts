// The start colours of gradients, from the descriptor.
import type { AppDescriptor } from '../../schemas/descriptor'
import { appStore } from '../stores/appStore'
import { profileStore } from '../stores/profileStore'

const THEME_KEYS = {
  hero: 'hero_gradient_start_color',
  inlineHero: 'inline_hero_gradient_start_color',
  details: 'details_gradient_start_color',
  player: 'player_gradient_start_color',
  contentSection: 'content_gradient_start_color',
  profiles: 'profile_gradient_start_color',
} as const

type Area = keyof typeof THEME_KEYS
export type ClientColors = { [K in Area]?: string }
type ThemeApp = NonNullable<AppDescriptor['theme']>['app']

export function resolveClientColors(theme: ThemeApp, isForKids: boolean): ClientColors {
  const colorOf = (area: Area) => {
    const key = THEME_KEYS[area]
    return (isForKids && theme?.[`${key}_kids`]) || theme?.[key]
  }
  return Object.fromEntries((Object.keys(THEME_KEYS) as Area[]).map(area => [area, colorOf(area)]))
}

export const getClientColors = (): ClientColors =>
  resolveClientColors(
    appStore.getState().application.theme?.app,
    profileStore.getState().currentProfile.isKidProfile === true,
  )
