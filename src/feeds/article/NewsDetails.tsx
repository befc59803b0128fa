import { ScreenWrapper } from '../../components/ScreenWrapper'
import { getFocusOptions } from '../../screen/focusOptions'
import { isLandscapeFeed } from '../DetailsRssStandard'
import { readFeedNavigation } from '../feedNavigation'
import { useOpenedWith } from '../useOpenedWith'
import { NewsDetailsLandscape } from './NewsDetailsLandscape'
import { NewsDetailsPortrait } from './NewsDetailsPortrait'

let opened = 0

/** The page of an article. */
export function NewsDetails() {
  const { key, ...news } = useOpenedWith(() => ({ key: ++opened, ...readFeedNavigation() }))
  const Layout = isLandscapeFeed() ? NewsDetailsLandscape : NewsDetailsPortrait
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')}>
      <Layout key={key} opened={news} />
    </ScreenWrapper>
  )
}
