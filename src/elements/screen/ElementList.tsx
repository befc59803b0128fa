import { useEffect, useEffectEvent, useMemo } from 'react'
import { isTV, isWeb } from '../../base/app/device/platform'
import { memo } from '../../base/app/layout/layoutMemo'
import { useStickyPerfFlags } from '../../base/app/performance/performanceFlags'
import { useCurrentScreenName, useResolvedScreenName } from '../../base/app/routes/currentScreen'
import { ScreenNames } from '../../base/app/routes/screenNames'
import { useAuthStore } from '../../base/app/stores/authStore'
import { useDeviceStore } from '../../base/app/stores/deviceStore'
import { useProfileStore } from '../../base/app/stores/profileStore'
import type { ScreenElement } from '../../base/schemas/descriptor/elements'
import { isFocusableLoaderActive, useFocusableLoaderDismiss } from '../../kit/components/FocusableLoader'
import { RedirectBanner } from '../../kit/components/RedirectBanner'
import { View } from '../../kit/focus/primitives'
import { shallowEqual } from '../../kit/focus/shallowEqual'
import { showsEmptyRails } from '../rails/frame/RailWrapper'
import { useFilter } from '../rails/items/useFilter'
import { ElementRow, type SharedRowProps } from './ElementRow'
import { EmptyList } from './EmptyList'
import { isDownloadsCompletelyEmpty, isFavoritesWatchlistCompletelyEmpty } from './emptyLists'
import { hasLinkToHeaderRail } from './layouts/layoutChoice'
import { useLinkPreviewLayer } from './layouts/useLinkPreviewLayer'
import { buildScreenRows } from './rows'
import { useFirstFocusRow } from './useFirstFocusRow'
import { useRowContentTracker } from './useRowContentTracker'

type Props = {
  elements: readonly ScreenElement[]
  contentId?: string
  hasPreferredFocus?: boolean
  nextFocusLeft?: string
  /** Leaves out elements that don't show search results. */
  filterNonSearchElements?: boolean
  /** Reports the focused row to the menus. */
  reportRailFocusToMenu?: boolean
  /** When it changes, the rails' items are read again. */
  refreshNonce?: number
  availableWidth?: number
  /** Shows a message if the list is empty. */
  isAlone?: boolean
  onHasContentChange?: (hasContent: boolean) => void
}

/** After this time, the page's first focus counts as taken, unless the page's loader is still visible. */
const FIRST_FOCUS_MS = 500

function List(props: Props) {
  const { elements, contentId = '', hasPreferredFocus = true, nextFocusLeft = 'side-menu', refreshNonce = 0 } = props
  const { filterNonSearchElements, reportRailFocusToMenu = false, availableWidth } = props
  const screenName = useCurrentScreenName()
  const screenType = useResolvedScreenName()
  const userId = useAuthStore(state => state.userId)
  const { railLimitPct } = useStickyPerfFlags()
  const { filteredElements, hasResolved } = useFilter(elements, contentId, refreshNonce)

  const rows = useMemo(() => {
    const visible = filteredElements.filter(
      ({ styling }) => !filterNonSearchElements || styling.content?.type === 'Search',
    )
    return buildScreenRows(visible, { screenType, userId }, railLimitPct)
  }, [filteredElements, filterNonSearchElements, railLimitPct, screenType, userId])

  // Follows the profile, because favourites and the watchlist can change while another page covers this one.
  const isEmptyList = useProfileStore(
    () =>
      hasResolved &&
      (isDownloadsCompletelyEmpty(screenName, filteredElements) ||
        isFavoritesWatchlistCompletelyEmpty(screenName, filteredElements)),
  )
  const isEmpty = isEmptyList || (hasResolved && rows.length === 0)
  const dismissLoader = useFocusableLoaderDismiss()
  const reportEmpty = useEffectEvent(() => {
    dismissLoader()
    props.onHasContentChange?.(false)
  })
  useEffect(() => {
    if (isEmpty) reportEmpty()
  }, [isEmpty])

  const { firstRow, firstFocus, onContent } = useFirstFocusRow(rows, hasPreferredFocus)
  // Rails that show a message when they are empty count as content.
  const isBlank = props.isAlone && hasResolved && (rows.length === 0 || (!firstRow && !showsEmptyRails(screenName)))
  const onDataChange = useRowContentTracker(rows, { onHasContentChange: props.onHasContentChange, onContent })
  useEffect(() => {
    if (!firstRow) return
    // Repeats while the page's loader is visible.
    const timer = setInterval(() => {
      if (isFocusableLoaderActive()) return
      firstFocus.consume()
      clearInterval(timer)
    }, FIRST_FOCUS_MS)
    return () => clearInterval(timer)
  }, [firstRow, firstFocus])

  const isLinkToHeaderType = isTV() && hasLinkToHeaderRail(elements)
  const { band, onFocus } = useLinkPreviewLayer(isLinkToHeaderType)
  const shared = useMemo(
    (): SharedRowProps => ({
      contentId,
      refreshNonce,
      availableWidth,
      nextFocusLeft,
      isLinkToHeaderType,
      reportRailFocusToMenu,
      firstFocus,
      onFocus,
      onDataChange,
    }),
    [
      contentId,
      refreshNonce,
      availableWidth,
      nextFocusLeft,
      isLinkToHeaderType,
      reportRailFocusToMenu,
      firstFocus,
      onFocus,
      onDataChange,
    ],
  )
  const isOnPhone = useDeviceStore(({ deviceOs }) => isWeb() && (deviceOs === 'Android' || deviceOs === 'iOS'))

  if (isEmptyList) return <EmptyList screenName={screenName} />
  const note = isBlank && <EmptyList screenName={screenName} hasPreferredFocus={firstFocus.value} />
  if (rows.length === 0) return note || null
  return (
    <View testID="content_view_container" style={{ flexGrow: 1 }}>
      {band}
      <View testID="content_view_container_2" style={isLinkToHeaderType ? OVER_BAND : { flexGrow: 1 }}>
        {isOnPhone && screenName === ScreenNames.Home && <RedirectBanner />}
        {note}
        {rows.map(({ key, kind, styling }, index) => (
          <ElementRow
            key={key}
            rowKey={key}
            kind={kind}
            styling={styling}
            index={index}
            takesFirstFocus={key === firstRow?.key}
            isLast={index === rows.length - 1}
            shared={shared}
          />
        ))}
      </View>
    </View>
  )
}

const OVER_BAND = { position: 'absolute', width: '100%', height: '100%', zIndex: 5 } as const

/**
 * Compares only the length of `elements`: a reloaded descriptor contains new arrays, which must not reload the rails.
 */
const isUnchanged = ({ elements, ...before }: Props, { elements: next, ...after }: Props) =>
  elements.length === next.length && shallowEqual(before, after)

export const ElementList = memo(List, isUnchanged)
