import type { ComponentProps } from 'react'
import { ActivityIndicator } from '../../../kit/focus/primitives'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import type { TvGuideData } from '../../../services/epg/useTvGuideData'
import { TVGuide } from '../grid/TVGuide'
import { GuideRowsStatus } from '../selectors/GuideRowsStatus'

type Props = Omit<ComponentProps<typeof TVGuide>, 'data' | 'selectedDate'> & { guide: TvGuideData; testID: string }

/** A new selection remounts the grid, so that it returns to its initial position. */
export function GridArea({ guide, testID, ...grid }: Props) {
  if (!guide.loaded) {
    return <ActivityIndicator testID={`${testID}_loading_view_container`} color={ON_PAGE_COLOR} style={{ flex: 1 }} />
  }
  const { normalizedData: rows, isFiltered, selectionKey, selectedDate } = guide
  return (
    <>
      <GuideRowsStatus {...{ rows, isFiltered, testID }} />
      {rows.length > 0 && <TVGuide key={selectionKey} data={rows} selectedDate={selectedDate} {...grid} />}
    </>
  )
}
