import { type ReactNode, useCallback, useState } from 'react'
import { appStore } from '../../app/stores/appStore'
import type { ListedItem } from '../../content/catalogue/contentLists'
import { Modal } from '../../modals/Modal'
import { getGlobalStyles } from '../../styles/globalStyles'

/** What a long press on a tile opens, where the operator allows it and there is a list to put the item on. */
export function useQuickMenu(): { openQuickMenu: (item: ListedItem) => void; quickMenu: ReactNode } {
  const [item, setItem] = useState<ListedItem>()
  const openQuickMenu = useCallback((pressed: ListedItem) => {
    const { enable_press_and_hold, allow_watchlist, allow_favorites } = appStore.getState().application.settings ?? {}
    if (enable_press_and_hold && (allow_watchlist || allow_favorites)) setItem(pressed)
  }, [])
  const quickMenu = item && (
    <Modal
      type="quickmenu"
      testID="rail_modal_element"
      styling={getGlobalStyles().getModal(appStore.getState().application.theme?.modals?.parental)}
      data={item}
      setShowModal={() => setItem(undefined)}
    />
  )
  return { openQuickMenu, quickMenu }
}
