// Loads the player of previews on demand, because many viewers never see a preview.
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'

export const PreviewVideo = lazyComponent(() => import('./PreviewVideo'), 'PreviewVideo')

export function loadPreviewSources() {
  PreviewVideo.preload()
  return import('./previewSource')
}
