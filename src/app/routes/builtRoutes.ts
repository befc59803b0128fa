// Routes whose page isn't built yet. No button, tile or menu entry leads to one. Whoever builds a page takes it out here.
import { ScreenNames as S } from './screenNames'

const NOT_BUILT: ReadonlySet<string> = new Set([
  S.Onboarding,
  S.Services,
  S.Connect,
  S.Register,
  S.GetStarted,
  S.Anonymous,
  S.Forgot,
  S.Change,
  S.Disclaimer,
  S.Profile_Add,
  S.Profile_Edit,
  S.TV_Guide,
  S.Search,
  S.Overview,
])

export const isRouteBuilt = (name: string): boolean => !NOT_BUILT.has(name)
