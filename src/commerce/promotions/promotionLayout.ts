// Where a promotion stands on its page, and how large it is.
import { getContentInset, getContentLeftOffset, getScreenCategory } from '../../app/layout/contentInsets'
import { useResolvedScreenName } from '../../app/routes/currentScreen'
import { ScreenNames } from '../../app/routes/screenNames'
import { getRailMarginBottom } from '../../styles/tileMeasures'
import { getTileSizing } from '../../tiles/railSizing'

export function usePromotionLayout() {
  const screenName = useResolvedScreenName()
  const inset = getContentInset(getScreenCategory(screenName))
  return {
    screenName,
    /** Lines up with the rails. While the catalogue loads there is no menu yet that they keep clear of. */
    sides: {
      marginLeft: screenName === ScreenNames.Loader ? inset : getContentLeftOffset(screenName),
      marginRight: inset,
    },
    marginBottom: getRailMarginBottom(),
  }
}

export const adTileSizing = (screenName: string, styling?: object) =>
  getTileSizing({ tileType: 'Ad', elementType: 'Border', screenName, styling })
