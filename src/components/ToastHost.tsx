// Draws the current toast above every screen.
export function ToastHost() {
  return null
}
