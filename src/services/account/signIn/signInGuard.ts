// Detects outdated sign-ins, because the viewer may move on while requests are pending. After an `await`, a sign-in
// checks its guard before it changes the account or opens a page.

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
