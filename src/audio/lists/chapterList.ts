/*
 * Turns the state of the playing audiobook into plain props: one entry per chapter in the book's
 * own order, and the text about the book itself. Missing names, durations and ids become empty
 * texts, and a book without chapters gives an empty list.
 */
import { formatDuration } from '../../app/items/duration'
import { appStore } from '../../app/stores/appStore'
import { findByLanguage } from '../../app/texts/findByLanguage'
import { getTranslation } from '../../app/texts/texts'
import { downloadKeyForItem } from '../../downloads/service/cachedItems'
import type { AudioContentState, AudioUnit } from '../service/audioTypes'
import type { WithTranslations } from './episodeFacts'
import type { TextItem } from './TextItemList'

/** Returns an empty text rather than one in another language than the listener's. */
const textInSelectedLanguage = (record: WithTranslations): string =>
  findByLanguage(record?.translations, appStore.getState().selectedLanguage)?.t?.trim() ?? ''

/** The playing audiobook, as props for the panel of its chapters. */
export function chapterList({ item, subItem }: AudioContentState) {
  const items = ((item?.chapters ?? []) as AudioUnit[]).map(
    (chapter): TextItem => ({
      id: chapter._id ?? '',
      title: chapter.name ?? '',
      duration: formatDuration(chapter.duration ?? '', 'mm:ss'),
      description: textInSelectedLanguage(chapter),
      itemId: downloadKeyForItem({ _id: '', ...chapter }),
    }),
  )
  const aboutTitle = getTranslation('about_audiobook')
  // `currentItemId` is compared with the ids above, so both have to come from `_id`. It is
  // undefined while no chapter is current.
  return { aboutTitle, aboutDescription: textInSelectedLanguage(item), items, currentItemId: subItem?._id }
}
