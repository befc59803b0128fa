// Rails and tiles whose code is loaded separately.
import { lazyComponent, lazyModule } from '../../../base/app/lazyCode/lazyComponent'

export const lazyTiles = lazyModule(() => import('./lazyTiles'))
export const lazyPodcastCard = lazyModule(() => import('../../tiles/podcastCard/InteractiveCard'))
export const Genre_Rails = lazyComponent(() => import('./NavigationRails'), 'Genre_Rails')
export const Menu_Rails = lazyComponent(() => import('./NavigationRails'), 'Menu_Rails')
export const GridList_Rails = lazyComponent(() => import('./gridList/GridListRail'), 'GridList_Rails')

export function preloadSpecialRails(): void {
  for (const code of [lazyTiles, Genre_Rails, Menu_Rails, GridList_Rails]) code.preload()
}
