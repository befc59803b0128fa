// A descriptor whose web shop has this id has no shopping cart.
const CARTLESS_WEBSHOP_ID = 'nocart'

export const isCartlessWebshopId = (id: unknown) => id === CARTLESS_WEBSHOP_ID
