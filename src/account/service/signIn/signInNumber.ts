// Signing in takes many requests, and the viewer may have moved on before they are answered. Each sign-in has a number;
// after a wait, only work whose number is still the current one may touch stores, stored keys or the navigation.

export type IsCurrent = () => boolean

let current = 0

/** For work that belongs to the sign-in that runs or holds now. */
export function createSignInGuard(): IsCurrent {
  const own = current
  return () => own === current
}

export function abandonSignIn(): void {
  current += 1
}

export function beginSignIn(): IsCurrent {
  abandonSignIn()
  return createSignInGuard()
}
