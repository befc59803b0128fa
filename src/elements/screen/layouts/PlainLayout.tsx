// A screen without a hero: its header and its elements.
import { isTV } from '../../../base/app/device/platform'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { View } from '../../../kit/focus/primitives'
import { TopClearanceOwnedAboveProvider } from '../../hero/heroCollapse'
import { getLinkPreviewColor } from '../../hero/linkPreviewColor'
import { PageHasRailsContext } from '../../rails/grids/pageHasRailsContext'
import { ElementList } from '../ElementList'
import { isRenderableGridKey } from '../gridElements'
import { HeaderElements } from '../header/HeaderElements'
import { hasFocusedPills, hasLinkToHeaderRail, hasOwnScroll, type LayoutProps } from './layoutChoice'
import { ScrollingPage } from './ScrollingPage'
import { useContentTop } from './useContentTop'

export function PlainLayout({ screen, type, params, refreshNonce }: LayoutProps) {
  const { header, content = [] } = screen
  const { top } = useNavigationClearance()
  const contentTop = useContentTop()
  const hasLinkBand = isTV() && hasLinkToHeaderRail(content)
  const page = (
    <>
      {hasLinkBand && (
        <View testID="page_navigator_backdrop" style={{ height: top, backgroundColor: getLinkPreviewColor() }} />
      )}
      <View style={{ flexGrow: 1, marginTop: hasLinkBand ? 0 : contentTop }}>
        <TopClearanceOwnedAboveProvider value>
          <HeaderElements elements={header} />
          <ElementList
            elements={content}
            contentId={params.contentId}
            hasPreferredFocus={!hasFocusedPills(header, type)}
            isAlone={content.length > 0 || !header?.some(Boolean)}
            reportRailFocusToMenu={isTV()}
            refreshNonce={refreshNonce}
          />
        </TopClearanceOwnedAboveProvider>
      </View>
    </>
  )
  const testID = 'page_wrapper_view_container'
  const kinds = content.map(({ kind }) => kind)
  // A page doesn't scroll if an element on it has its own scrolling, except for a grid among rails.
  const hasRails = kinds.some(kind => kind.endsWith('_rails'))
  if (kinds.some(kind => hasOwnScroll(kind) && !(hasRails && isRenderableGridKey(kind)))) {
    return (
      <View testID={testID} style={{ width: '100%', height: '100%' }}>
        {page}
      </View>
    )
  }
  return (
    <ScrollingPage type={type} testID={testID} reportsRows>
      <PageHasRailsContext value>{page}</PageHasRailsContext>
    </ScrollingPage>
  )
}
