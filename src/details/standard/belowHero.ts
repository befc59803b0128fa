import { ScreenNames } from '../../app/routes/screenNames'

type Page = {
  isFromSocialSharing?: boolean
  hasSeasons: boolean
  actorCount: number
  screenName: string
  lessonCount: number
  contentElementCount: number
}

/**
 * Without content below it, the hero is centred on the screen. The page of a shared title has no episodes or lessons.
 */
export function hasBelowHeroContent(page: Page): boolean {
  const hasUnits = page.hasSeasons || (page.screenName === ScreenNames.Course && page.lessonCount > 0)
  return (hasUnits && !page.isFromSocialSharing) || page.actorCount > 0 || page.contentElementCount > 0
}
