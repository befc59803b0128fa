// The wide page of a collection or a podcast feed: cover and description at the left, rows at the right.
import { type ReactNode, useCallback } from 'react'
import { isTablet } from '../../../../base/app/device/platform'
import { getContentInset, getContentLeftOffset } from '../../../../base/app/layout/contentInsets'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../../base/app/layout/insets'
import { useNavigationClearance } from '../../../../base/app/layout/navigationClearance'
import { isPageZoomed, s } from '../../../../base/app/layout/sizes'
import { useMiniPlayerPadding } from '../../../../base/app/layout/useContentBottomPadding'
import { useRealDimensions } from '../../../../base/app/layout/windowDimensions'
import { isBottomNavigator } from '../../../../base/app/routes/navigatorTypes'
import { useFirstFocusToken } from '../../../../elements/rails/useFirstFocusToken'
import { GradientOverlay } from '../../../../kit/components/gradients/GradientOverlay'
import { Image } from '../../../../kit/components/images/Image'
import type { FirstFocusToken } from '../../../../kit/components/Pressable'
import { Text } from '../../../../kit/components/texts/Text'
import { FocusGroup } from '../../../../kit/focus/FocusGroup'
import { MENU_BELOW } from '../../../../kit/focus/focusKeys'
import { type CellInfo, ItemSizeEvaluator } from '../../../../kit/focus/lists/ItemSizeEvaluator'
import { StyleSheet, View } from '../../../../kit/focus/primitives'
import { getImageStyles } from '../../../../kit/styles/elementStyles'
import { ON_PAGE_COLOR } from '../../../../kit/styles/pageColors'
import { aspectFor } from '../../../../services/content/catalogue/audioImages'
import type { DetailsStyling } from '../../../details/rows/rowProps'
import { TruncatedText } from '../../../details/rows/texts/TruncatedText'
import { AUDIO_LIST_NEXT_FOCUS_LEFT } from '../play/collectionPlay'
import { AudioListEmpty } from '../search/AudioListEmpty'
import { SEARCH_BAR_FOCUS_KEY } from '../search/SearchBarTV'
import { ImageFadeZoom } from './ImageFadeZoom'

/**
 * The focus key of the list. The description names it as its neighbour at the right, so both must
 * keep using this constant.
 */
const ROWS_KEY = 'episodes-row'
const ID = 'audiostandard_landsc_text_fade_with_context'

/**
 * The width of the cover is fixed, and the shape's aspect ratio determines its height.
 */
type Cover = { uri: string | undefined; shape: Parameters<typeof aspectFor>[0] }

type AboutProps = {
  styling: DetailsStyling
  cover: Cover
  title: string
  description: string
  /**
   * The default is 7. A zoomed page ignores this value and shows 3 lines.
   */
  descriptionLines?: number
  actions: ReactNode
}

/** A row's cell, which may take the page's initial focus. */
export type CollectionCell<Row> = CellInfo<Row> & { initialFocusToken?: FirstFocusToken }

/**
 * What the list itself needs. It is kept apart from the other props because Rows takes only this
 * part and adds the focus token.
 */
type RowsProps<Row> = {
  rows: readonly Row[]
  /** Shown in the message when a search has no results. */
  query: string
  /** The index of the row that gets the initial focus. */
  firstIndex: number | undefined
  /** The caller should memoize the function, because the rows re-render when it changes. */
  renderRow: (cell: CollectionCell<Row>) => ReactNode
}

/**
 * Row is inferred from `rows`, so `renderRow` gets cells of the same type without a cast.
 */
type Props<Row> = AboutProps &
  RowsProps<Row> & {
    screenName: string
    gradient: 'details-audio' | 'details-rss'
    backdrop: string | undefined
    meta: ReactNode
    /**
     * If this is missing or false, the line above the list holds only the meta text and its focus
     * group gets no key.
     */
    buttons?: ReactNode
    /**
     * Rendered between the meta line and the list, outside the choice between rows and empty
     * message. The search therefore stays mounted when a query matches nothing, and the viewer can
     * still change it.
     */
    search?: ReactNode
  }

/** Whether the list is empty even without a search. */
export const isListEmpty = ({ rows, query }: Pick<RowsProps<unknown>, 'rows' | 'query'>): boolean =>
  rows.length === 0 && query === ''

/**
 * Draws the backdrop and its gradient first, then two columns over them. The zero minimum sizes
 * let the flex children shrink below their content, so a long list scrolls inside its column
 * instead of stretching the page. The focus token is created here and not in Rows, because Rows is
 * unmounted when a search has no results and mounted again afterwards, which would produce a new
 * token and let the rows take the focus again.
 */
export function LandscapeCollection<Row extends { _id: string }>(props: Props<Row>) {
  const { screenName, gradient, backdrop, meta, buttons, search } = props
  const size = useRealDimensions()
  const { top, bottom } = useNavigationClearance()
  // The top inset is subtracted from the navigation clearance before the padding is added. With a
  // clearance of 80 and an inset of 30, the columns start at 50 plus s(20), or plus s(30) on a
  // tablet.
  const insets = useSafeAreaInsets()
  // The rows take the initial focus only once: a search must not move the focus to them.
  const firstFocus = useFirstFocusToken()
  return (
    <View testID="audiostandard_landsc_view_container" style={{ ...size, overflow: 'hidden' }}>
      <ImageFadeZoom uri={backdrop} style={StyleSheet.absoluteFill} />
      <GradientOverlay type={gradient} />
      <View
        testID={`${ID}_view_container_2`}
        style={{
          flex: 1,
          minHeight: 0,
          flexDirection: 'row',
          paddingLeft: getContentLeftOffset(screenName),
          paddingRight: getContentInset('details'),
          paddingTop: top - insets.top + s(isTablet() ? 30 : 20),
        }}
      >
        <About {...props} />
        <View testID={`${ID}_view_container_4`} style={{ flex: 1, minWidth: 0 }}>
          <FocusGroup
            focusKey={buttons ? 'audio-button-row' : undefined}
            trapFocusRight
            style={{ flexDirection: 'row', alignItems: 'center', marginBottom: s(15) }}
          >
            <View style={{ flex: 1, minWidth: 0, alignItems: 'flex-start', marginRight: s(12) }}>{meta}</View>
            {buttons && (
              <View testID={`${ID}_button_view_container`} style={{ flexDirection: 'row', marginRight: -s(8) }}>
                {buttons}
              </View>
            )}
          </FocusGroup>
          {search}
          <View
            testID={`${ID}_list_view_container`}
            style={{ flex: 1, minHeight: 0, marginTop: s(8), marginBottom: bottom + s(isTablet() ? 10 : 20) }}
          >
            {props.rows.length > 0 ? (
              <Rows {...props} firstFocus={firstFocus} />
            ) : (
              <AudioListEmpty query={props.query} />
            )}
          </View>
        </View>
      </View>
    </View>
  )
}

/** In design units. */
export const COLLECTION_COVER_WIDTH = 129

/** The column beside the rows. The cover is left out on a zoomed page, which has no room for it. */
function About({ styling, cover, title, description, descriptionLines = 7, actions }: AboutProps) {
  // WideCollectionPage rounds the size of the image it requests in the same way, so change both
  // together. If s(129) is 193.5 and the aspect ratio is 1.5, the width is 194 and the height 129.
  // The height is calculated from the unrounded width.
  const width = Math.round(s(COLLECTION_COVER_WIDTH))
  // On a zoomed page the top margin goes together with the cover, so the title moves up to the top
  // of the column.
  return (
    <View
      testID={`${ID}_view_container_3`}
      style={{ width: s(186), marginRight: s(20), marginTop: isPageZoomed() ? 0 : s(55), gap: s(6) }}
    >
      {!isPageZoomed() && (
        <Image
          testID="audiostandard_landsc_image_element_2"
          uri={cover.uri}
          contentFit="contain"
          style={{
            width,
            height: Math.round(s(COLLECTION_COVER_WIDTH) / aspectFor(cover.shape)),
            borderRadius: getImageStyles().radius,
          }}
        />
      )}
      <Text
        testID="audiostandard_landscape_text_fade_with_context_name_text_label"
        numberOfLines={3}
        style={{ color: ON_PAGE_COLOR, fontSize: getFontSize('text-base'), fontWeight: 'bold' }}
      >
        {title}
      </Text>
      <TruncatedText
        text={description}
        title={title}
        styling={styling}
        numberOfLines={isPageZoomed() ? 3 : descriptionLines}
        moreButtonPosition="bottom"
        width={null}
        focusKey="description-row"
        nextFocusRight={ROWS_KEY}
      />
      {actions}
    </View>
  )
}

/**
 * Mounted only while there is at least one row. It is a component of its own so that its hooks
 * start afresh whenever the list comes back after an empty search.
 */
function Rows<Row extends { _id: string }>(props: RowsProps<Row> & { firstFocus: FirstFocusToken }) {
  const { rows, firstIndex, firstFocus, renderRow } = props
  // Both paddings belong to the scrolled content, so the last row can be scrolled clear of the
  // mini player without making the list shorter. The bottom inset is added only if there is no
  // bottom navigator.
  const miniPlayer = useMiniPlayerPadding()
  const { bottom } = useSafeAreaInsets()
  // Memoized because the rows re-render when this function changes. Only the cell at `firstIndex`
  // gets the token, and no cell does if the index is undefined.
  const renderItem = useCallback(
    (cell: CellInfo<Row>) =>
      renderRow({ ...cell, initialFocusToken: cell.index === firstIndex ? firstFocus : undefined }),
    [renderRow, firstIndex, firstFocus],
  )
  // The focus index keeps a 0, but the scroll index turns it into undefined, because the list
  // starts at the top anyway. With a `firstIndex` of 12, both are 12. With undefined, the list
  // neither focuses a row nor scrolls.
  return (
    <ItemSizeEvaluator
      data={rows}
      focusKey={ROWS_KEY}
      nextFocusUp={SEARCH_BAR_FOCUS_KEY}
      nextFocusLeft={AUDIO_LIST_NEXT_FOCUS_LEFT}
      trapFocusRight
      nextFocusDown={MENU_BELOW}
      initialFocusIndex={firstIndex}
      initialScrollIndex={firstIndex || undefined}
      drawDistance={8 * s(50)}
      contentContainerStyle={{ paddingBottom: miniPlayer + (isBottomNavigator() ? 0 : bottom) }}
      renderItem={renderItem}
    />
  )
}
