import { CONTENT_TYPE_CONFIG } from '../items/contentTypes'

const types = Object.values(CONTENT_TYPE_CONFIG)

type Type = (typeof types)[number]
type PlayerRoute = Type['playerRoute']

export const LIST_ROUTES = types.map(({ listRoute }) => listRoute)
export const TYPE_PLAYER_ROUTES = types.map(({ playerRoute }) => playerRoute)

/** Leaves out types without a details page. */
export const DETAILS_ROUTES = types
  .filter(({ detailsRoute, listRoute, playerRoute }) => detailsRoute !== listRoute && detailsRoute !== playerRoute)
  .map(({ detailsRoute }) => detailsRoute as Exclude<Type['detailsRoute'], PlayerRoute>)
