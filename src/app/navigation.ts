// Every change of screen goes through here. Until the navigation root has given its container, steps are dropped.
export type RouteParams = Record<string, unknown>
export type Route = { name: string; params?: RouteParams; key?: string }
export type RouteState = { index?: number; routes: (Route & { state?: RouteState })[] }

export type NavigationSteps = {
  navigate(name: string, params?: RouteParams): void
  // `nested`: a screen of the menu opens inside a new menu navigator, as when a player leaves for a details screen.
  push(name: string, params?: RouteParams, nested?: boolean): void
  replace(name: string, params?: RouteParams, nested?: boolean): void
  reset(state: RouteState): void
  goBack(): void
  goHome(): void
  getCurrentRoute(): Route | undefined
}

let container: NavigationSteps | undefined

export function setNavigationContainer(next: NavigationSteps | undefined): void {
  container = next
}

export const Navigation: NavigationSteps = {
  navigate: (name, params) => container?.navigate(name, params),
  push: (name, params, nested) => container?.push(name, params, nested),
  replace: (name, params, nested) => container?.replace(name, params, nested),
  reset: state => container?.reset(state),
  goBack: () => container?.goBack(),
  goHome: () => container?.goHome(),
  getCurrentRoute: () => container?.getCurrentRoute(),
}
