// Routes whose page isn't built yet. No button, tile or menu entry leads to one. Whoever builds a page takes it out here.
import { ScreenNames as S } from './screenNames'

const NOT_BUILT: ReadonlySet<string> = new Set([S.Sharing])

export const isRouteBuilt = (name: string): boolean => !NOT_BUILT.has(name)
