// The player of previews, loaded for the first one: a viewer who only passes by needs none of it.
import { lazyComponent } from '../../app/lazyCode/lazyComponent'

export const PreviewVideo = lazyComponent(() => import('./PreviewVideo'), 'PreviewVideo')

export function loadPreviewSources() {
  PreviewVideo.preload()
  return import('./previewSource')
}
