// The routes of all content types.
import { CONTENT_TYPE_CONFIG } from '../items/contentTypes'

const types = Object.values(CONTENT_TYPE_CONFIG)

type Type = (typeof types)[number]
type PlayerRoute = Type['playerRoute']

export const LIST_ROUTES = types.map(({ listRoute }) => listRoute)
export const TYPE_PLAYER_ROUTES = types.map(({ playerRoute }) => playerRoute)

/** Only of types with a details page. The others open in their player or in their list. */
export const DETAILS_ROUTES = types
  .filter(({ detailsRoute, listRoute, playerRoute }) => detailsRoute !== listRoute && detailsRoute !== playerRoute)
  .map(({ detailsRoute }) => detailsRoute as Exclude<Type['detailsRoute'], PlayerRoute>)
