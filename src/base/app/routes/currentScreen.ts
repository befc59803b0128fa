// Names of the current route, and of the descriptor's screen that it shows.
import { createContext, useContext, useState, useSyncExternalStore } from 'react'
import { type AppState, useAppStore } from '../stores/appStore'
import { Navigation } from './navigation'
import { useRoute } from './page'
import { ScreenNames } from './screenNames'

/** The name of the route in front; an empty string before the first page opens. */
export const getCurrentScreenNameByRef = (): string => Navigation.getCurrentRoute()?.name ?? ''

/** Re-renders the component when the name changes. */
export const useFrontScreenName = (): string => useSyncExternalStore(Navigation.subscribe, getCurrentScreenNameByRef)

/** The name of the caller's route or, outside the pages, of the route in front at the caller's first render. */
export function useCurrentScreenName(): string {
  const [firstInFront] = useState(getCurrentScreenNameByRef)
  return useRoute()?.name ?? firstInFront
}

const CurrentScreenTypeContext = createContext<string | undefined>(undefined)

export const CurrentScreenTypeProvider = CurrentScreenTypeContext.Provider

/** The type of the descriptor's screen that contains the caller, or else the name of the caller's route. */
export function useCurrentScreenType(): string {
  const name = useCurrentScreenName()
  return useContext(CurrentScreenTypeContext) ?? name
}

/** The name of the caller's route, or the screen's type for the operator's extra screens, which share one route. */
export function useResolvedScreenName(): string {
  const name = useCurrentScreenName()
  const type = useCurrentScreenType()
  return name === ScreenNames.ExtraScreen ? type : name
}

/** Regular screens have priority over the operator's extra screens. */
export const findScreen = ({ screens, extrascreens }: AppState['application'], type: string | undefined) =>
  screens?.find(screen => screen.type === type) ?? extrascreens?.find(screen => screen.type === type)

export function useScreenHasHero(): boolean {
  const type = useCurrentScreenType()
  return useAppStore(({ application }) => findScreen(application, type)?.hero?.some(Boolean) === true)
}
