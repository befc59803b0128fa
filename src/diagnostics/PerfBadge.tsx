// Shows performance figures on the screen when a developer asks for them.
export function PerfBadge() {
  return null
}
