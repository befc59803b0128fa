// What the account's devices are paying for, in its document. The latest order stands where earlier versions look for the
// only one, and the others beside it.
import type { AllProfiles } from '../../../schemas/profiles'
import { isPlainObject, recordsOf } from '../../../schemas/values'
import type { OpenOrder } from './changes'

export const openOrdersOf = ({ openOrder, earlierOrders }: AllProfiles): OpenOrder[] =>
  recordsOf([openOrder, ...recordsOf(earlierOrders)]) as OpenOrder[]

const titleOf = ({ order }: OpenOrder): unknown => {
  const { item } = order as { item?: unknown }
  return isPlainObject(item) ? item._id : undefined
}

/** Of two devices that pay for the same title, the first one does. */
export function withOrder(document: AllProfiles, order: OpenOrder): AllProfiles {
  const others = openOrdersOf(document).filter(({ id }) => id !== order.id)
  return others.some(one => titleOf(one) === titleOf(order)) ? document : withOrders(document, [order, ...others])
}

export function withoutOrder(document: AllProfiles, isOver: (order: OpenOrder) => boolean): AllProfiles {
  const orders = openOrdersOf(document)
  return orders.some(isOver)
    ? withOrders(
        document,
        orders.filter(order => !isOver(order)),
      )
    : document
}

function withOrders(document: AllProfiles, [openOrder, ...earlierOrders]: OpenOrder[]): AllProfiles {
  const { openOrder: _, earlierOrders: _others, ...rest } = document
  return { ...rest, ...(openOrder && { openOrder }), ...(earlierOrders.length > 0 && { earlierOrders }) }
}
