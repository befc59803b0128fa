// The purchases in progress on the account's devices, as stored in its document.
import type { AllProfiles } from '../../../base/schemas/profiles'
import { isPlainObject, recordsOf } from '../../../base/schemas/values'
import type { OpenOrder } from './changes'

export const openOrdersOf = ({ openOrders }: AllProfiles): OpenOrder[] => recordsOf(openOrders) as OpenOrder[]

const titleIdOf = ({ order }: OpenOrder): unknown => {
  const { item } = order as { item?: unknown }
  return isPlainObject(item) ? item._id : undefined
}

/** Adds an order, unless there is another one for the same title. */
export function withOrder(document: AllProfiles, order: OpenOrder): AllProfiles {
  const others = openOrdersOf(document).filter(({ id }) => id !== order.id)
  const isBeingPaid = others.some(one => titleIdOf(one) === titleIdOf(order))
  return isBeingPaid ? document : { ...document, openOrders: [...others, order] }
}

export function withoutOrder(document: AllProfiles, isOver: (order: OpenOrder) => boolean): AllProfiles {
  const orders = openOrdersOf(document)
  return orders.some(isOver) ? { ...document, openOrders: orders.filter(order => !isOver(order)) } : document
}
