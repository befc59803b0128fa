import { addresses } from '../../app/deployment/globals'
import { appStore } from '../../app/stores/appStore'

/** Keys of its title and text. */
type Slide = { picture: string; title?: string; info?: string }

// What a slide says follows from its picture.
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
    return { picture: folder + encodeURIComponent(image), title, info: title && `${title}_info` }
  })
}
