import { expect, test } from 'vitest'
import { hasBelowHeroContent } from './belowHero'

const bare = { hasSeasons: false, actorCount: 0, screenName: 'Movie', lessonCount: 0, contentElementCount: 0 }

test.each([
  [{}, false],
  [{ hasSeasons: true }, true],
  [{ hasSeasons: true, isFromSocialSharing: true }, false],
  [{ actorCount: 1, isFromSocialSharing: true }, true],
  [{ screenName: 'Course', lessonCount: 2 }, true],
  [{ screenName: 'Course', lessonCount: 2, isFromSocialSharing: true }, false],
  [{ contentElementCount: 1 }, true],
])('whether a page with %j has content below its hero is %s', (page, hasContent) => {
  expect(hasBelowHeroContent({ ...bare, ...page })).toBe(hasContent)
})
