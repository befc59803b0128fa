import { ScreenNames } from '../../app/routes/screenNames'

type Page = {
  isFromSocialSharing?: boolean
  hasSeasons: boolean
  actorCount: number
  screenName: string
  lessonCount: number
  contentElementCount: number
}

/** Without anything below it, the title stands in the middle of the screen. A shared page offers nothing to play. */
export function hasBelowHeroContent(page: Page): boolean {
  const hasParts = page.hasSeasons || (page.screenName === ScreenNames.Course && page.lessonCount > 0)
  return (hasParts && !page.isFromSocialSharing) || page.actorCount > 0 || page.contentElementCount > 0
}
