import { getFocusOptions } from '../../../elements/screen/focusOptions'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import { usesLandscapeFeedLayout } from '../DetailsRssStandard'
import { NewsDetailsLandscape } from './NewsDetailsLandscape'
import { NewsDetailsPortrait } from './NewsDetailsPortrait'

/** The page of an article. */
export function NewsDetails() {
  const Layout = usesLandscapeFeedLayout() ? NewsDetailsLandscape : NewsDetailsPortrait
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')}>
      <Layout />
    </ScreenWrapper>
  )
}
