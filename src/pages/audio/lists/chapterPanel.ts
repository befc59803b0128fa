import { formatDuration } from '../../../base/app/items/duration'
import { appStore } from '../../../base/app/stores/appStore'
import { findByLanguage } from '../../../base/app/texts/findByLanguage'
import { getTranslation } from '../../../base/app/texts/texts'
import type { AudioContentState, AudioUnit } from '../../../services/audio/types'
import { downloadKeyForItem } from '../../../services/downloads/cachedItems'
import type { WithTranslations } from './episodeFacts'
import type { ChapterEntry } from './TextItemList'

/** Returns an empty text rather than one in another language than the listener's. */
const textInSelectedLanguage = (record: WithTranslations): string =>
  findByLanguage(record?.translations, appStore.getState().selectedLanguage)?.t?.trim() ?? ''

/** The playing audiobook, as props for the panel of its chapters. */
export function chapterPanel({ item, subItem }: AudioContentState) {
  const items = ((item?.chapters ?? []) as AudioUnit[]).map(
    (chapter): ChapterEntry => ({
      id: chapter._id ?? '',
      title: chapter.name ?? '',
      duration: formatDuration(chapter.duration ?? '', 'mm:ss'),
      description: textInSelectedLanguage(chapter),
      itemId: downloadKeyForItem({ _id: '', ...chapter }),
    }),
  )
  const aboutTitle = getTranslation('about_audiobook')
  return { aboutTitle, aboutDescription: textInSelectedLanguage(item), items, currentItemId: subItem?._id }
}
