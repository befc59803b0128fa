import { useMemo } from 'react'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { isSubItemData } from '../../../base/schemas/subItem'
import { getChildProgress } from '../lists/watchings'
import { contentProgress, type ProgressItem, subItemParentRef } from './contentProgress'
import { useProgressSelector } from './useProgressSelector'

/** As time passes, the caller re-renders when the programme, its state or the percentage (rounded down) changes. */
export function useContentProgress<Item extends ProgressItem | null | undefined>({ data }: { data: Item }) {
  const route = useCurrentScreenName()
  const result = useProgressSelector(
    now => ({ ...contentProgress(data, route, now), currentTime: now }),
    result => [
      Math.floor(result.progress),
      result.programData,
      result.catchuptv,
      result.isFinished,
      result.isLive,
      result.recordingStatus,
    ],
  )
  const program = result.programData
  const dataWithProgram = useMemo(
    (): Item =>
      data?._contentType === 'Channels' && program && program !== data.program ? { ...data, program } : data,
    [data, program],
  )
  return { ...result, dataWithProgram }
}

/** The watched percentage of a part such as an episode, or -1 if it is unknown. */
export const useSubItemProgress = (item: ProgressItem | null | undefined): number =>
  useProfileStore(() => (isSubItemData(item) ? getChildProgress(subItemParentRef(item), item._id ?? '') : -1))
