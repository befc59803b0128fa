import { type ReactNode, useState } from 'react'
import { isFeatureEnabled } from '../../app/operator/features'
import { type AppState, appStore, useAppStore } from '../../app/stores/appStore'
import type { ListedItem } from '../../content/catalogue/contentLists'
import { Modal } from '../../modals/Modal'
import { getGlobalStyles } from '../../styles/globalStyles'

/** Whether the operator allows the quick menu, and a list to which it can add items. */
export const hasQuickMenu = ({ application }: AppState): boolean =>
  application.settings?.enable_press_and_hold === true &&
  (isFeatureEnabled('favorites', application) || isFeatureEnabled('watchlist', application))

/** The menu that a long press on a tile opens. Without `openQuickMenu`, a long press counts as a normal one. */
export function useQuickMenu(): { openQuickMenu?: (item: ListedItem) => void; quickMenu: ReactNode } {
  const [item, setItem] = useState<ListedItem>()
  const openQuickMenu = useAppStore(hasQuickMenu) ? setItem : undefined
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
