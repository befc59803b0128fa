import { isTablet } from '../../../../base/app/device/platform'
import { displayItemNumber, shouldShowItemNumbers } from '../../../../base/app/items/itemNumbers'
import { contentStore } from '../../../../base/app/stores/contentStore'
import { getTranslation } from '../../../../base/app/texts/texts'
import { stampCourseSubItems, stampSeriesSubItems } from '../../../../services/content/adapters/subItemStamps'
import { chooseShort, chooseUnit } from '../../../../services/player/titles/neighbours'
import type { PlayableUnit } from '../../../../services/player/titles/videoTitle'
import { descriptionOf, episodeLine } from '../../controls/titleTexts'

export type MiniListContent = {
  items: readonly PlayableUnit[]
  /** The index of the item at which the list opens. */
  startIndex: number
  background?: string
  /** The text above the tiles. */
  about?: (index: number | undefined) => { title: string; description: string } | undefined
  choose: (index: number) => void
}

const numbered = (type: string, items: readonly PlayableUnit[]) =>
  shouldShowItemNumbers(type)
    ? items.map((item, at) => ({ ...item, name: `${displayItemNumber(item.number, at)}. ${item.name ?? ''}` }))
    : items

/** `hasAbout`: there is room for a text above the tiles. */
export function getMiniListContent(type: string, seasonIndex: number, hasAbout: boolean): MiniListContent {
  const { seriesNav, courseNav, shortNav } = contentStore.getState()
  if (type === 'Shorts') {
    const { item, itemList, itemIndex } = shortNav
    return {
      items: itemList as PlayableUnit[],
      startIndex: itemIndex,
      background: item?.images?.background,
      choose: chooseShort,
    }
  }
  if (type === 'Courses') {
    const course = courseNav.item && stampCourseSubItems(courseNav.item)
    return {
      items: numbered(type, (course?.lessons ?? []) as PlayableUnit[]),
      startIndex: courseNav.subItemIndex,
      background: course?.images?.background,
      about: hasAbout
        ? () => ({ title: getTranslation('about_course'), description: descriptionOf(course) })
        : undefined,
      choose: index => chooseUnit(type, index),
    }
  }
  const season = seriesNav.item ? stampSeriesSubItems(seriesNav.item).seasons?.[seasonIndex] : undefined
  const episodes = (season?.episodes ?? []) as PlayableUnit[]
  const aboutEpisode = (ofSeason: typeof season, episode: PlayableUnit | undefined) => ({
    title: episodeLine(ofSeason, episode ?? {}),
    description: descriptionOf(episode),
  })
  // On a tablet, the text describes the episode that is playing.
  const about = (index: number | undefined) =>
    isTablet()
      ? aboutEpisode(seriesNav.season ?? undefined, seriesNav.subItem as PlayableUnit | undefined)
      : index === undefined
        ? undefined
        : aboutEpisode(season, episodes[index])
  return {
    items: hasAbout
      ? numbered(type, episodes)
      : episodes.map(episode => ({ ...episode, name: episodeLine(season, episode, ' - ') })),
    startIndex: seasonIndex === seriesNav.seasonCategoryIndex ? seriesNav.subItemIndex : 0,
    background: season?.images?.background,
    about: hasAbout ? about : undefined,
    choose: index => chooseUnit('Series', index, seasonIndex),
  }
}
