// Loads the player of previews on demand.
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'

export const PreviewVideo = lazyComponent(() => import('./PreviewVideo'), 'PreviewVideo')

export function loadPreviewSources() {
  PreviewVideo.preload()
  return import('./previewSource')
}
