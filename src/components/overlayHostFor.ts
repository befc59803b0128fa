/** Players bring an overlay host of their own: what lies over them has to go along into full screen. */
export const overlayHostFor = (route: string): string | undefined =>
  route.toLowerCase().includes('player') ? 'player-portal-host' : undefined
