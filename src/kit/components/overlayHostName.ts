/** The name of the overlay host for a route; undefined for the default host. */
export const overlayHostName = (route: string): string | undefined =>
  route.toLowerCase().includes('player') ? 'player-portal-host' : undefined
