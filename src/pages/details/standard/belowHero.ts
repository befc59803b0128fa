import { ScreenNames } from '../../../base/app/routes/screenNames'

type Page = {
  isFromSocialSharing?: boolean
  hasSeasons: boolean
  actorCount: number
  screenName: string
  lessonCount: number
  contentElementCount: number
}

/** Whether rows may follow below the hero, which is centred vertically otherwise. */
export function hasBelowHeroContent(page: Page): boolean {
  const hasUnits = page.hasSeasons || (page.screenName === ScreenNames.Course && page.lessonCount > 0)
  return (hasUnits && !page.isFromSocialSharing) || page.actorCount > 0 || page.contentElementCount > 0
}
