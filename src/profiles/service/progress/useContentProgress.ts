import { useMemo } from 'react'
import { useCurrentScreenName } from '../../../app/routes/currentScreen'
import { useProfileStore } from '../../../app/stores/profileStore'
import { isSubItemData } from '../../../schemas/subItem'
import { getChildProgress } from '../lists/watchings'
import { contentProgress, type ProgressItem, subItemParentRef } from './contentProgress'
import { useProgressSelector } from './useProgressSelector'

/** Redraws the caller for another programme or another whole percentage. */
export function useContentProgress<Item extends ProgressItem | null | undefined>({ data }: { data: Item }) {
  const route = useCurrentScreenName()
  const facts = useProgressSelector(
    now => ({ ...contentProgress(data, route, now), currentTime: now }),
    facts => [
      Math.floor(facts.progress),
      facts.programData,
      facts.catchuptv,
      facts.isFinished,
      facts.isLive,
      facts.recordingStatus,
    ],
  )
  const program = facts.programData
  const dataWithProgram = useMemo(
    (): Item =>
      data?._contentType === 'Channels' && program && program !== data.program ? { ...data, program } : data,
    [data, program],
  )
  return { ...facts, dataWithProgram }
}

/** Of an episode, song or lesson that names its parent; -1 otherwise. */
export const useSubItemProgress = (item: ProgressItem | null | undefined): number =>
  useProfileStore(() => (isSubItemData(item) ? getChildProgress(subItemParentRef(item), item._id ?? '') : -1))
