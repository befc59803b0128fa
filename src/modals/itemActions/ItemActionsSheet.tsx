import { isPhone } from '../../app/device/platform'
import { ItemActionsBottomSheet } from './ItemActionsBottomSheet'
import { ItemActionsDrawer } from './ItemActionsDrawer'
import type { ItemActionsProps } from './itemActions'

/** The menu of one item. It shows for as long as it is drawn. */
export const ItemActionsSheet = (props: ItemActionsProps) =>
  isPhone() ? <ItemActionsBottomSheet {...props} /> : <ItemActionsDrawer {...props} />
