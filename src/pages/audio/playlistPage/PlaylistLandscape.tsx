// The wide layout of a viewer's playlist: covers and buttons at the left, rows at the right.
import { faTrashCan } from '@fortawesome/free-regular-svg-icons/faTrashCan'
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import { faGear } from '@fortawesome/free-solid-svg-icons/faGear'
import { faPen } from '@fortawesome/free-solid-svg-icons/faPen'
import { useCallback, useState } from 'react'
import { getContentInset, getContentLeftOffset } from '../../../base/app/layout/contentInsets'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { useNavigationClearance } from '../../../base/app/layout/navigationClearance'
import { s } from '../../../base/app/layout/sizes'
import { useMiniPlayerPadding } from '../../../base/app/layout/useContentBottomPadding'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { Navigation } from '../../../base/app/routes/navigation'
import { getTranslation } from '../../../base/app/texts/texts'
import { PlaylistParametersModal } from '../../../elements/playlists/dialogs'
import { resolvePlaylistImage } from '../../../elements/playlists/grid/artwork'
import { getDetailsButtonHeight } from '../../../kit/components/buttons/buttonSizes'
import { Text } from '../../../kit/components/texts/Text'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { MENU_BELOW } from '../../../kit/focus/focusKeys'
import { type CellInfo, ItemSizeEvaluator } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../../kit/focus/primitives'
import { ItemActionsSheet } from '../../../kit/modals/itemActions/ItemActionsSheet'
import { useItemActionsHost, useItemActionsModalStyling } from '../../../kit/modals/itemActions/useItemActionsHost'
import { PAGE_BACKGROUND_COLOR } from '../../../kit/styles/pageColors'
import type { PlaylistUnitRow } from '../../../services/playlists/hydration'
import type { DetailsStyling } from '../../details/rows/rowProps'
import {
  PLAYLIST_PLAY_FOCUS_KEY,
  PlaylistActions,
  PlaylistIconButton,
  PlaylistName,
  type PlaylistPageState,
  type PlaylistSectionProps,
  playlistTextColors,
} from './PlaylistControls'
import { PlaylistCovers } from './PlaylistCovers'
import { PlaylistEntryRow } from './PlaylistEntryRow'
import { PlaylistTypeFilter } from './PlaylistTypeFilter'
import { joinWithDots } from './playlistRows'
import { playlistMetaLine, usePlaylistPage } from './usePlaylistPage'

type Props = { styling: DetailsStyling; playlistId: string }

const ID = 'details_playlist_landscape'
const LEFT_OF_ROWS = [PLAYLIST_PLAY_FOCUS_KEY, 'side-menu']

export function PlaylistLandscape({ styling, playlistId }: Props) {
  const page = usePlaylistPage(playlistId)
  const size = useRealDimensions()
  const { top } = useNavigationClearance()
  const insets = useSafeAreaInsets()
  return (
    <View
      testID={`${ID}_container`}
      style={{ ...size, overflow: 'hidden', backgroundColor: page.hasDesign ? 'transparent' : PAGE_BACKGROUND_COLOR }}
    >
      <View
        style={{
          flex: 1,
          minHeight: 0,
          flexDirection: 'row',
          gap: s(20),
          paddingLeft: getContentLeftOffset(useCurrentScreenName()),
          paddingRight: getContentInset('details'),
          paddingTop: top - insets.top + s(20),
        }}
      >
        <About page={page} styling={styling} playlistId={playlistId} />
        <View style={{ flex: 1, minWidth: 0 }}>
          <Header page={page} styling={styling} />
          <Rows page={page} styling={styling} />
        </View>
      </View>
      {page.dialogs}
    </View>
  )
}

const WIDTH = 220
const COVER_HEIGHT = 124
const MANAGE_BUTTON_SPACE = 42

function About({ page, styling, playlistId }: PlaylistSectionProps & { playlistId: string }) {
  const { canManage, texts, hasContent } = page
  const subtitle = playlistMetaLine(texts)
  return (
    <FocusGroup style={{ width: s(WIDTH) }}>
      <PlaylistCovers
        testID={`${ID}_collage`}
        entries={page.entries}
        width={s(WIDTH)}
        height={s(COVER_HEIGHT)}
        iconSize={getFontSize('text-3xl')}
        style={{ width: s(WIDTH), borderRadius: s(6) }}
      />
      <View style={{ flexDirection: 'row', marginTop: s(12), minHeight: s(canManage ? MANAGE_BUTTON_SPACE - 7 : 0) }}>
        <PlaylistName page={page} styling={styling} testID={`${ID}_name`} numberOfLines={3} />
        {canManage && <ManageButton page={page} styling={styling} />}
      </View>
      {subtitle && (
        <Text
          numberOfLines={1}
          style={{ marginTop: s(6), color: playlistTextColors(styling).subtext, fontSize: getFontSize('text-sm') }}
        >
          {subtitle}
        </Text>
      )}
      {hasContent && (
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: s(8), marginTop: s(16) }}>
          <PlaylistActions page={page} styling={styling} playlistId={playlistId} prefix={ID} />
        </View>
      )}
    </FocusGroup>
  )
}

function ManageButton({ page, styling }: PlaylistSectionProps) {
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <PlaylistIconButton
        testID={`${ID}_manage`}
        styling={styling}
        icon={faGear}
        labelKey="parameters"
        onPress={() => setOpen(true)}
        style={{ marginLeft: s(7) }}
      />
      {isOpen && <ManageMenu page={page} onClose={() => setOpen(false)} />}
    </>
  )
}

function ManageMenu({ page: { playlist, entries, texts }, onClose }: { page: PlaylistPageState; onClose: () => void }) {
  const { step, openFollowUp, onPressClose } = useItemActionsHost<'renamePlaylist' | 'deletePlaylist'>(onClose)
  const styling = useItemActionsModalStyling()
  if (!playlist) return null
  if (step !== 'sheet') {
    return (
      <PlaylistParametersModal
        kind={playlist.kind}
        targetPlaylistId={playlist.id}
        initialStep={step}
        onPressClose={onClose}
      />
    )
  }
  const cover = entries.find(({ imageSource }) => imageSource)
  const header = {
    title: playlist.name,
    subtitle: playlistMetaLine(texts),
    imageUri: cover && resolvePlaylistImage(cover.imageSource, cover.metaType, s(268), 0),
    imageShape: cover?.imageShape,
  }
  return (
    <ItemActionsSheet
      header={header}
      styling={styling}
      onPressClose={onPressClose}
      actions={[
        {
          icon: faPen,
          labelKey: 'rename_playlist',
          testID: 'playlist_manage_rename',
          onPress: () => openFollowUp('renamePlaylist'),
        },
        {
          icon: faTrashCan,
          labelKey: 'delete_playlist',
          testID: 'playlist_manage_delete',
          danger: true,
          onPress: () => openFollowUp('deletePlaylist'),
        },
      ]}
    />
  )
}

function Header({ page, styling }: PlaylistSectionProps) {
  const { texts, typeOptions, typeFilter, setTypeFilter, hasContent, isEnriching } = page
  return (
    <FocusGroup trapFocusRight style={{ flexDirection: 'row', alignItems: 'center', gap: s(8), marginBottom: s(15) }}>
      <Text
        testID={`${ID}_header_meta`}
        numberOfLines={1}
        style={{ flex: 1, minWidth: 0, color: playlistTextColors(styling).subtext, fontSize: getFontSize('text-sm') }}
      >
        {joinWithDots(texts.count, texts.updated)}
      </Text>
      <PlaylistTypeFilter
        styling={styling}
        options={typeOptions}
        value={typeFilter}
        onChange={setTypeFilter}
        width={s(150)}
        menuWidth={s(180)}
        toggleHeight={getDetailsButtonHeight()}
        focusOptions={{ nextFocusLeft: LEFT_OF_ROWS }}
      />
      <PlaylistIconButton
        // Remounts the button when the page turns out to be empty, so that it takes the focus.
        key={String(!hasContent && !isEnriching)}
        testID={`${ID}_back`}
        styling={styling}
        icon={faArrowLeft}
        labelKey="back"
        hasPreferredFocus={!hasContent && !isEnriching}
        focusOptions={{ focusKey: 'playlist-back' }}
        onPress={() => Navigation.goBack()}
      />
    </FocusGroup>
  )
}

function Rows({ page, styling }: PlaylistSectionProps) {
  const { visibleRows, hasContent, isEnriching, playRow, openOptions } = page
  const renderItem = useCallback(
    ({ item }: CellInfo<PlaylistUnitRow>) => (
      <PlaylistEntryRow row={item} styling={styling} onPlay={playRow} onOptions={openOptions} />
    ),
    [styling, playRow, openOptions],
  )
  const { bottom } = useNavigationClearance()
  const miniPlayer = useMiniPlayerPadding()
  return (
    <View style={{ flex: 1, minHeight: 0, marginBottom: bottom + s(20) }}>
      {hasContent || isEnriching ? (
        <ItemSizeEvaluator
          data={visibleRows}
          focusKey="playlist-rows"
          nextFocusLeft={LEFT_OF_ROWS}
          trapFocusRight
          nextFocusDown={MENU_BELOW}
          contentContainerStyle={{ paddingBottom: miniPlayer }}
          renderItem={renderItem}
        />
      ) : (
        <PlaylistEmpty color={playlistTextColors(styling).subtext} />
      )}
    </View>
  )
}

const PlaylistEmpty = ({ color }: { color: string }) => (
  <Text style={{ margin: s(20), color, fontSize: getFontSize('text-base'), textAlign: 'center' }}>
    {getTranslation('playlist_empty')}
  </Text>
)
