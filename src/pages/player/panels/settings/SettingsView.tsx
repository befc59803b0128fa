// The panel in which the viewer chooses the aspect ratio, subtitles, captions and the audio track.
import { faFont } from '@fortawesome/free-solid-svg-icons/faFont'
import { type RefObject, useEffect, useRef } from 'react'
import { SCREEN_SIZE_OPTIONS } from '../../../../base/app/constants'
import { isPageZoomed, s } from '../../../../base/app/layout/sizes'
import { getTranslation } from '../../../../base/app/texts/texts'
import { isPagePortrait } from '../../../../base/host/window/pageRotation'
import { FocusGroup } from '../../../../kit/focus/FocusGroup'
import { View } from '../../../../kit/focus/primitives'
import { type ScrollHandle, ScrollView } from '../../../../kit/focus/scrolling/ScrollView'
import { useFocusStyles } from '../../../../kit/styles/focusStyles'
import type { PlayerHandle } from '../../../../services/player/engine/playerHandle'
import { PlayerText } from '../../PlayerText'
import { PanelButton, PanelFrame } from '../PanelFrame'
import { SettingsOptionButton } from './SettingsOptionButton'
import { audioRows, type TrackRow, textRows } from './trackChoices'
import { useSettingsSelection } from './useSettingsSelection'

type Props = { playerHandle: RefObject<PlayerHandle | null>; onClose: () => void; onStyle: () => void }
type Block = { name: string; title: string; options: { label: string; selected: boolean; onPress: () => void }[] }

/** The panel's width by its number of blocks, if they are side by side. */
const WIDTHS = ['', '40%', '55%', '75%', '90%']
const STYLE_BUTTON = 'subtitle-style-button'

const groupKey = (block: Block | undefined) => block && `${block.name}-block-focus-group`

export function SettingsView({ playerHandle, onClose, onStyle }: Props) {
  const { tracks, selection, chooseTrack, chooseAspectRatio } = useSettingsSelection(playerHandle)
  const optionsOf = (kind: 'audio' | 'text', rows: TrackRow[]) =>
    rows.map(({ uid, ...row }) => ({ ...row, onPress: () => chooseTrack(kind, uid) }))
  const sizes = SCREEN_SIZE_OPTIONS.map(({ key, value }) => ({
    label: getTranslation(key),
    selected: value === selection.aspectRatio,
    onPress: () => chooseAspectRatio(value),
  }))
  const blocks: Block[] = [
    { name: 'aspect-ratio', title: 'screensize', options: sizes },
    {
      name: 'subtitles',
      title: 'subtitles',
      options: optionsOf('text', textRows(tracks.text, 'subtitles', selection.text)),
    },
    { name: 'cc', title: 'captions', options: optionsOf('text', textRows(tracks.text, 'captions', selection.text)) },
    { name: 'audio', title: 'audio', options: optionsOf('audio', audioRows(tracks.audio, selection.audio)) },
  ].filter(({ options }) => options.length > 0)
  const [first, last] = [groupKey(blocks[0]), groupKey(blocks.at(-1))]

  const isUpright = isPagePortrait()
  const isNarrow = isUpright || isPageZoomed()
  const panel = {
    gap: s(isNarrow ? 8 : 12),
    padding: s(20),
    borderRadius: s(8),
    backgroundColor: 'rgba(18, 18, 22, 0.94)',
  }
  const size = isNarrow ? { width: '92%', height: '85%' } : { width: WIDTHS[blocks.length], height: '47%' }
  const lists = blocks.map((block, at) => (
    <OptionBlock
      key={block.name}
      block={block}
      isColumn={!isNarrow}
      left={groupKey(blocks[at - 1]) ?? 'back'}
      right={groupKey(blocks[at + 1]) ?? STYLE_BUTTON}
    />
  ))
  return (
    <PanelFrame
      testID="player_settings"
      aria-label={getTranslation('settings')}
      onClose={onClose}
      style={{ alignItems: 'center', justifyContent: 'center' }}
    >
      <View style={[panel, size, { flexDirection: isUpright ? 'column' : 'row' }]}>
        <PanelButton
          elementType="Players"
          focusOptions={{ focusKey: 'back', nextFocusDown: first, nextFocusRight: first }}
          hasPreferredFocus
          onPress={onClose}
        />
        {/* Blocks below each other scroll together. */}
        {isNarrow ? (
          <ScrollView style={{ flex: isUpright ? '0 1 auto' : 1 }} contentContainerStyle={{ gap: panel.gap }}>
            {lists}
          </ScrollView>
        ) : (
          lists
        )}
        <View style={{ width: s(40) }}>
          {blocks.some(({ name }) => name === 'subtitles') && (
            <PanelButton
              elementType="Players"
              icon={faFont}
              text="subtitle_styling"
              testID="player_settings_text_size_button"
              focusOptions={{ focusKey: STYLE_BUTTON, nextFocusDown: last, nextFocusLeft: last }}
              onPress={onStyle}
            />
          )}
        </View>
      </View>
    </PanelFrame>
  )
}

const UP_DESTINATIONS: Record<string, string> = { 'aspect-ratio': 'back', subtitles: STYLE_BUTTON }

type BlockProps = { block: Block; isColumn: boolean; left: string; right: string }

function OptionBlock({ block, isColumn, left, right }: BlockProps) {
  const focus = useFocusStyles({ elementType: block.name === 'aspect-ratio' ? 'Buttons' : 'Players' })
  const optionKey = (at: number) => `${block.name}-option-${at}`
  const chosen = block.options.findIndex(({ selected }) => selected)
  // Scrolls the list to the selected option. In a layout effect the list couldn't be measured, because the panel isn't
  // in the document yet.
  const list = useRef<ScrollHandle>(null)
  useEffect(() => {
    const view = list.current?.element
    const option = view?.querySelector<HTMLElement>('[aria-checked="true"]')
    if (view && option) view.scrollTop = option.offsetTop - (view.clientHeight - option.offsetHeight) / 2
  }, [])
  return (
    <FocusGroup
      role="radiogroup"
      aria-label={getTranslation(block.title)}
      focusKey={groupKey(block)}
      destinations={[optionKey(chosen)]}
      nextFocusLeft={left}
      nextFocusRight={right}
      nextFocusUp={isColumn ? UP_DESTINATIONS[block.name] : undefined}
      trapFocusDown={isColumn}
      style={{ flex: isColumn ? 1 : 'none', minWidth: 0, minHeight: 0 }}
    >
      <PlayerText size="text-lg" bold numberOfLines={1} style={{ marginVertical: s(11), marginHorizontal: s(10) }}>
        {getTranslation(block.title)}
      </PlayerText>
      <ScrollView ref={list} style={{ flex: isColumn ? 1 : 'none' }} contentContainerStyle={{ gap: s(2) }}>
        {block.options.map((option, at) => (
          <SettingsOptionButton
            key={at}
            {...option}
            animatorOptions={focus}
            focusOptions={{ focusKey: optionKey(at) }}
          />
        ))}
      </ScrollView>
    </FocusGroup>
  )
}
