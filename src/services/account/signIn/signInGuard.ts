// Detects outdated sign-ins. After an `await`, a sign-in must check its guard before it changes the account or opens a
// page.

export type IsCurrent = () => boolean

let current = 0

/** Returns a guard for the current sign-in. It returns false once another sign-in begins or this one is abandoned. */
export function createSignInGuard(): IsCurrent {
  const ownNumber = current
  return () => ownNumber === current
}

export function abandonSignIn(): void {
  current += 1
}

export function beginSignIn(): IsCurrent {
  abandonSignIn()
  return createSignInGuard()
}
