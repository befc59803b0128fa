import { useCallback } from 'react'
import { NAVIGATOR_TYPE } from '../../../base/app/routes/navigatorTypes'
import { useFocusEffect } from '../../../base/app/routes/page'
import { useNavigationStore } from '../../../base/app/stores/navigationStore'
import { uiStore } from '../../../base/app/stores/uiStore'

/** Hides the top bar of the split menu while the caller's page is in front. */
export function useHideSplitTop(enabled = true): void {
  const isSplit = useNavigationStore(({ navigatorType }) => navigatorType === NAVIGATOR_TYPE.SPLIT)
  useFocusEffect(
    useCallback(() => {
      if (!enabled || !isSplit) return
      countHiders(1)
      return () => countHiders(-1)
    }, [enabled, isSplit]),
  )
}

const countHiders = (change: number) =>
  uiStore.setState(({ splitTopHiddenCount }) => {
    const count = Math.max(0, splitTopHiddenCount + change)
    return { splitTopHiddenCount: count, hideSplitTop: count > 0 }
  })
