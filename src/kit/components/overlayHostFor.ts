/**
 * The name of the overlay host for a route. Players have their own, because in full screen only overlays inside the
 * player are visible.
 */
export const overlayHostFor = (route: string): string | undefined =>
  route.toLowerCase().includes('player') ? 'player-portal-host' : undefined
