// A press may have to wait for a file before it can play. Each press and each step elsewhere makes the earlier ones
// stale: after a wait, a stale press must do nothing more.
let newest = 0

// Gives the token of this press.
export function beginMiniPlayerPress(): number {
  newest += 1
  return newest
}

export const isCurrentMiniPlayerPress = (token: number) => token === newest

export function cancelPendingMiniPlayerPresses(): void {
  newest += 1
}
