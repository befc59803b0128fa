// The phone layout of a viewer's playlist: a list below a collage of covers, with a bar that appears during scrolling.
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faGear } from '@fortawesome/free-solid-svg-icons/faGear'
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { useCallback, useLayoutEffect, useRef, useState } from 'react'
import { getMenuClearance } from '../../../base/app/layout/contentInsets'
import { getContentAreaWidth } from '../../../base/app/layout/contentWidth'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { s } from '../../../base/app/layout/sizes'
import { useContentBottomPadding } from '../../../base/app/layout/useContentBottomPadding'
import { Navigation } from '../../../base/app/routes/navigation'
import { useScrollToTopRequest } from '../../../base/app/routes/useScrollToTopRequest'
import { getTranslation } from '../../../base/app/texts/texts'
import { rectOnPage } from '../../../base/host/window/pageRotation'
import { PlaylistParametersModal } from '../../../elements/playlists/dialogs'
import { getDetailsButtonHeight } from '../../../kit/components/buttons/buttonSizes'
import { DetailsButton } from '../../../kit/components/buttons/DetailsButton'
import { Text } from '../../../kit/components/texts/Text'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { type CellInfo, ItemSizeEvaluator, type ListHandle } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { PAGE_BACKGROUND_COLOR } from '../../../kit/styles/pageColors'
import type { PlaylistUnitRow } from '../../../services/playlists/hydration'
import type { DetailsStyling } from '../../details/rows/rowProps'
import {
  PlaylistActions,
  PlaylistIconButton,
  PlaylistName,
  type PlaylistPageState,
  playlistTextColors,
} from './PlaylistControls'
import { PlaylistCovers } from './PlaylistCovers'
import { PlaylistEntryRow } from './PlaylistEntryRow'
import { PlaylistTypeFilter } from './PlaylistTypeFilter'
import { joinWithDots, parallaxFrame } from './playlistRows'
import { usePlaylistPage } from './usePlaylistPage'

const ID = 'details_playlist_portrait'
const COLLAGE_HEIGHT = 210
const BAR_HEIGHT = 48
const FADE_DISTANCE = 40
const SIDE_PADDING = 16

export function PlaylistPortrait({ styling, playlistId }: { styling: DetailsStyling; playlistId: string }) {
  const page = usePlaylistPage(playlistId)
  const { playlist, hasDesign, visibleRows, playRow, openOptions, hasContent, start, dialogs } = page
  const renderItem = useCallback(
    ({ item }: CellInfo<PlaylistUnitRow>) => (
      <PlaylistEntryRow row={item} styling={styling} onPlay={playRow} onOptions={openOptions} />
    ),
    [styling, playRow, openOptions],
  )
  const { top } = useSafeAreaInsets()
  const list = useRef<ListHandle>(null)
  const collageHeight = s(COLLAGE_HEIGHT) + top
  const paddingBottom = useContentBottomPadding() + s(10)
  const { collage, backdrop, bar, actions, isPinned, updateForOffset } = usePinnedBar(
    collageHeight,
    top + s(BAR_HEIGHT),
  )
  const scrollToTop = () => list.current?.scrollToOffset({ offset: 0, animated: true })
  useScrollToTopRequest(scrollToTop)
  // Without rows, the page looks as it does at its top.
  const isEmpty = visibleRows.length === 0
  useLayoutEffect(() => {
    if (isEmpty) updateForOffset(0)
  }, [isEmpty, updateForOffset])

  const { title: color } = playlistTextColors(styling)
  const pinned = { pointerEvents: isPinned ? 'auto' : 'none', 'aria-hidden': !isPinned } as const
  return (
    <View
      testID={`${ID}_container`}
      style={{
        flex: 1,
        minHeight: 0,
        marginLeft: getMenuClearance(),
        overflow: 'hidden',
        backgroundColor: hasDesign ? 'transparent' : PAGE_BACKGROUND_COLOR,
      }}
    >
      <View ref={collage} style={{ position: 'absolute', top: 0, left: 0, right: 0 }}>
        <PlaylistCovers
          entries={page.entries}
          width={getContentAreaWidth()}
          height={collageHeight}
          iconSize={getFontSize('text-4xl')}
        >
          <View
            style={{
              position: 'absolute',
              left: 0,
              right: 0,
              bottom: 0,
              height: s(80),
              backgroundImage: `linear-gradient(rgba(0,0,0,0), ${hasDesign ? 'transparent' : PAGE_BACKGROUND_COLOR})`,
            }}
          />
        </PlaylistCovers>
      </View>
      <ItemSizeEvaluator
        ListHeaderComponent={
          <View style={{ paddingTop: collageHeight + s(12), paddingHorizontal: s(SIDE_PADDING) }}>
            <Header page={page} styling={styling} playlistId={playlistId} actions={actions} />
          </View>
        }
        ref={list}
        data={visibleRows}
        onScroll={({ nativeEvent }) => updateForOffset(nativeEvent.contentOffset.y)}
        contentContainerStyle={{ paddingBottom }}
        renderItem={renderItem}
      />
      <View pointerEvents="box-none" style={{ position: 'absolute', top: 0, left: 0, right: 0, zIndex: 10 }}>
        <View
          ref={backdrop}
          pointerEvents="none"
          style={{ ...StyleSheet.absoluteFill, backgroundColor: PAGE_BACKGROUND_COLOR, opacity: 0 }}
        />
        <View
          pointerEvents="box-none"
          style={{
            flexDirection: 'row',
            alignItems: 'center',
            gap: s(10),
            height: s(BAR_HEIGHT) + top,
            paddingTop: top,
            paddingHorizontal: s(10),
          }}
        >
          <PlaylistIconButton
            testID={`${ID}_back`}
            styling={styling}
            icon={faArrowLeft}
            labelKey="back"
            onPress={() => Navigation.goBack()}
          />
          <View
            ref={bar}
            {...pinned}
            style={{ flex: 1, minWidth: 0, flexDirection: 'row', alignItems: 'center', opacity: 0 }}
          >
            <FocusPressable
              testID={`${ID}_pinned_title_button`}
              accessibilityLabel={playlist?.name ?? ''}
              onPress={scrollToTop}
              style={{ flex: 1, minWidth: 0 }}
            >
              <Text
                testID={`${ID}_pinned_title`}
                numberOfLines={1}
                style={{ color, fontSize: getFontSize('text-lg'), fontWeight: 'bold' }}
              >
                {playlist?.name ?? ''}
              </Text>
            </FocusPressable>
            {hasContent && (
              <DetailsButton
                testID={`${ID}_pinned_play`}
                variant="icon"
                styling={styling}
                buttonKey="button"
                icon={faPlay}
                accessibilityLabel={getTranslation('play_all')}
                onPress={() => start()}
                style={{ marginRight: 0 }}
              />
            )}
          </View>
        </View>
      </View>
      {dialogs}
    </View>
  )
}

/** Fades the pinned bar in during scrolling by changing its style directly. */
function usePinnedBar(collageHeight: number, pinnedTop: number) {
  const collage = useRef<HTMLDivElement>(null)
  const backdrop = useRef<HTMLDivElement>(null)
  const bar = useRef<HTMLDivElement>(null)
  /** The buttons below the name. */
  const actions = useRef<HTMLDivElement>(null)
  const [isPinned, setPinned] = useState(false)
  const updateForOffset = useCallback(
    (offset: number) => {
      const row = actions.current
      const header = row?.closest('[data-edge]')
      const bottom =
        row && header
          ? rectOnPage(row.getBoundingClientRect()).bottom - rectOnPage(header.getBoundingClientRect()).top
          : collageHeight
      const pinThreshold = bottom - pinnedTop
      const frame = parallaxFrame({ offset, collageHeight, pinnedTop, pinThreshold, fadeBand: s(FADE_DISTANCE) })
      if (collage.current) {
        collage.current.style.transform = `translateY(${frame.imageTranslateY}px)`
        collage.current.style.opacity = String(frame.imageOpacity)
      }
      for (const { current } of [backdrop, bar]) if (current) current.style.opacity = String(frame.pinnedOpacity)
      setPinned(frame.pinnedOpacity >= 0.5)
    },
    [collageHeight, pinnedTop],
  )
  return { collage, backdrop, bar, actions, isPinned, updateForOffset }
}

type HeaderProps = {
  page: PlaylistPageState
  styling: DetailsStyling
  playlistId: string
  actions: React.Ref<HTMLDivElement>
}

function Header({ page, styling, playlistId, actions }: HeaderProps) {
  const { playlist, texts, canManage, hasContent, isEnriching } = page
  const [isManaging, setManaging] = useState(false)
  const { subtext: subtextColor } = playlistTextColors(styling)
  return (
    <>
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: s(8) }}>
        <PlaylistName page={page} styling={styling} testID={`${ID}_name`} numberOfLines={2} />
        {canManage && (
          <PlaylistIconButton
            testID={`${ID}_manage`}
            styling={styling}
            icon={faGear}
            labelKey="parameters"
            onPress={() => setManaging(true)}
          />
        )}
      </View>
      <Text
        testID={`${ID}_meta`}
        numberOfLines={2}
        style={{ marginTop: s(6), color: subtextColor, fontSize: getFontSize('text-sm') }}
      >
        {joinWithDots(texts.count, texts.kind, texts.duration, texts.updated)}
      </Text>
      {hasContent && (
        <View ref={actions} style={{ flexDirection: 'row', gap: s(8), marginTop: s(14) }}>
          <PlaylistActions page={page} styling={styling} playlistId={playlistId} prefix={ID} fillsWidth />
        </View>
      )}
      <View style={{ marginTop: s(12), marginBottom: s(8) }}>
        <PlaylistTypeFilter
          styling={styling}
          options={page.typeOptions}
          value={page.typeFilter}
          onChange={page.setTypeFilter}
          width={getContentAreaWidth(2 * s(SIDE_PADDING))}
          toggleHeight={getDetailsButtonHeight()}
        />
      </View>
      {!hasContent && !isEnriching && (
        <Text style={{ margin: s(30), color: subtextColor, fontSize: getFontSize('text-base'), textAlign: 'center' }}>
          {getTranslation('playlist_empty')}
        </Text>
      )}
      {isManaging && playlist && (
        <PlaylistParametersModal
          kind={playlist.kind}
          targetPlaylistId={playlist.id}
          onPressClose={() => setManaging(false)}
        />
      )}
    </>
  )
}
