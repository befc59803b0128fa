// Loads the player of previews when the first preview starts, because many viewers never see one.
import { lazyComponent } from '../../../base/app/lazyCode/lazyComponent'

export const PreviewVideo = lazyComponent(() => import('./PreviewVideo'), 'PreviewVideo')

export function loadPreviewSources() {
  PreviewVideo.preload()
  return import('./previewSource')
}
