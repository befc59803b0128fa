// Maps routes to the components that show them.
import type { ComponentType } from 'react'
import type { MenuRoute, RootRoute } from './routeNames'
import type { Route } from './routeTree'

export type ScreenComponent = ComponentType<{ route: Route }>

const screens = new Map<string, ScreenComponent>()

type ScreenName = MenuRoute | RootRoute | 'Navigator'

export function registerScreens(table: { [name in ScreenName]?: ScreenComponent }): void {
  for (const [name, screen] of Object.entries(table)) screens.set(name, screen)
}

export const getScreenComponent = (name: string): ScreenComponent | undefined => screens.get(name)

/** Assigns one component to several routes. */
export const sameScreenFor = (names: readonly string[], screen: ScreenComponent): Record<string, ScreenComponent> =>
  Object.fromEntries(names.map(name => [name, screen]))
