import { addresses } from '../../../base/app/deployment/globals'
import { appStore } from '../../../base/app/stores/appStore'

/** `title` and `info` are text keys. */
type Slide = { imageUrl: string; title?: string; info?: string }

// The text keys of the titles, by the slide's image file.
const TITLES: Readonly<Record<string, string>> = {
  'watchanydevice.png': 'watch_on_any_device',
  'nopeskycontracts.png': 'no_pesky_contracts',
  'tvthewayyoulike.png': 'tv_the_way_you_like',
  'allthecontent.png': 'all_content_fingertips',
  'securedprofiles.png': 'secured_profiles',
  'howdoiwatchmember.png': 'how_watch_members',
  'howdoiwatch2.png': 'how_watch_signup',
  'howdoiwatch.png': 'how_watch_signup',
}

export function onboardingSlides(): Slide[] {
  const folder = `${addresses().contentCdn}donotremove/kortam/onboardings/app/`
  return (appStore.getState().application.authentication?.onboarding?.slides ?? []).map(({ image = '' }) => {
    const title = Object.hasOwn(TITLES, image) ? TITLES[image] : undefined
    return { imageUrl: folder + encodeURIComponent(image), title, info: title && `${title}_info` }
  })
}
