// Which screen the caller is on: the route, and the descriptor's screen that it shows.
import { createContext, useContext, useState, useSyncExternalStore } from 'react'
import { type AppState, useAppStore } from '../stores/appStore'
import { Navigation } from './navigation'
import { useRoute } from './page'
import { ScreenNames } from './screenNames'

/** The name of the route in front, empty before there is one. */
export const getCurrentScreenNameByRef = (): string => Navigation.getCurrentRoute()?.name ?? ''

/** The same, for what lies over all pages. */
export const useFrontScreenName = (): string => useSyncExternalStore(Navigation.subscribe, getCurrentScreenNameByRef)

/** The name of the caller's route. Outside of all pages, that of the route on which the caller was first drawn. */
export function useCurrentScreenName(): string {
  const [firstInFront] = useState(getCurrentScreenNameByRef)
  return useRoute()?.name ?? firstInFront
}

const CurrentScreenTypeContext = createContext<string | undefined>(undefined)

export const CurrentScreenTypeProvider = CurrentScreenTypeContext.Provider

/** The type of the descriptor's screen around the caller. Most are called like their route. */
export function useCurrentScreenType(): string {
  const name = useCurrentScreenName()
  return useContext(CurrentScreenTypeContext) ?? name
}

/** The operator's own screens share one route, so they go by their type. */
export function useResolvedScreenName(): string {
  const name = useCurrentScreenName()
  const type = useCurrentScreenType()
  return name === ScreenNames.ExtraScreen ? type : name
}

/** The operator's own screens come after the regular ones. */
export const findScreen = ({ screens, extrascreens }: AppState['application'], type: string | undefined) =>
  screens?.find(screen => screen.type === type) ?? extrascreens?.find(screen => screen.type === type)

export function useScreenHasHero(): boolean {
  const type = useCurrentScreenType()
  return useAppStore(({ application }) => findScreen(application, type)?.hero?.some(Boolean) === true)
}
