import { type ReactNode, useState } from 'react'
import { isFeatureEnabled } from '../../../base/app/operator/features'
import { type AppState, appStore, useAppStore } from '../../../base/app/stores/appStore'
import { Modal } from '../../../kit/modals/Modal'
import { getGlobalStyles } from '../../../kit/styles/globalStyles'
import type { ListedItem } from '../../../services/content/catalogue/contentLists'

/** Whether the operator allows the quick menu, and a list to which it can add items. */
export const hasQuickMenu = ({ application }: AppState): boolean =>
  application.settings?.enable_press_and_hold === true &&
  (isFeatureEnabled('favorites', application) || isFeatureEnabled('watchlist', application))

/** The menu that a long press on a tile opens. */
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
