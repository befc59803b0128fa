import { isPhone } from '../../../base/app/device/platform'
import { ItemActionsBottomSheet } from './ItemActionsBottomSheet'
import { ItemActionsDrawer } from './ItemActionsDrawer'
import type { ItemActionsProps } from './itemActions'

/** The menu of an item. It is open for as long as it is mounted. */
export const ItemActionsSheet = (props: ItemActionsProps) =>
  isPhone() ? <ItemActionsBottomSheet {...props} /> : <ItemActionsDrawer {...props} />
