import { getContentInset, getContentLeftOffset, getScreenCategory } from '../../../base/app/layout/contentInsets'
import { useResolvedScreenName } from '../../../base/app/routes/currentScreen'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { getRailMarginBottom } from '../../../kit/styles/tileMeasures'
import { getTileSizing } from '../../tiles/railSizing'

export function usePromotionLayout() {
  const screenName = useResolvedScreenName()
  const inset = getContentInset(getScreenCategory(screenName))
  return {
    screenName,
    /** Leaves space for a side menu, except on the loader page, which has none. */
    sides: {
      marginLeft: screenName === ScreenNames.Loader ? inset : getContentLeftOffset(screenName),
      marginRight: inset,
    },
    marginBottom: getRailMarginBottom(),
  }
}

export const adTileSizing = (screenName: string, styling?: object) =>
  getTileSizing({ tileType: 'Ad', elementType: 'Border', screenName, styling })
