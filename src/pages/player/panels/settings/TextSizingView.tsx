// The panel for the size and colours of subtitles.
import { type RefObject, useEffect } from 'react'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { playerStore, usePlayerStore } from '../../../../base/app/stores/playerStore'
import { profileStore } from '../../../../base/app/stores/profileStore'
import { getTranslation } from '../../../../base/app/texts/texts'
import { Text } from '../../../../kit/components/texts/Text'
import { FocusGroup } from '../../../../kit/focus/FocusGroup'
import { View } from '../../../../kit/focus/primitives'
import { useFocusStyles } from '../../../../kit/styles/focusStyles'
import type { PlayerHandle } from '../../../../services/player/engine/playerHandle'
import { subtitleStyle } from '../../../../services/player/media/subtitles'
import { updateProfile } from '../../../../services/profiles/allProfiles'
import { PlayerText } from '../../PlayerText'
import { PanelButton, PanelFrame } from '../PanelFrame'
import { SettingsOptionButton } from './SettingsOptionButton'
import { isSelectedStyle, type StyleOption, SUBTITLE_PRESETS, SUBTITLE_SIZES } from './trackStyles'

type Props = { playerHandle: RefObject<PlayerHandle | null>; onClose: () => void }

const LABEL_SIZES: Record<string, string> = { small: 'text-sm', large: 'text-lg' }
const SAMPLE_SIZES: Record<string, string> = { '75%': 'text-2xl', '100%': 'text-3xl' }

function saveTrackStyle(): void {
  const { id, trackStyle: saved } = profileStore.getState().currentProfile
  const { trackStyle } = playerStore.getState()
  if (id && JSON.stringify(saved) !== JSON.stringify(trackStyle)) void updateProfile(id, { trackStyle })
}

export function TextSizingView({ playerHandle, onClose }: Props) {
  const style = usePlayerStore(state => state.trackStyle)
  const buttons = useFocusStyles({ elementType: 'Buttons' })
  // The focus on a preset is an outline: a filled button would hide the preset's colours.
  const { borderWidth, borderColor, backgroundColor } = buttons.focus
  const outline = {
    type: 'border',
    borderWidth: borderWidth || s(2),
    borderColor: borderColor || backgroundColor || 'white',
  }

  function applyTrackStyleOption({ fields }: StyleOption): void {
    playerStore.setState({ trackStyle: { ...style, ...fields } })
    playerHandle.current?.setTrackStyle()
  }
  useEffect(() => saveTrackStyle, [])

  const optionKey = ({ name }: StyleOption) => `text-style-${name}`
  const chosenOf = (options: readonly StyleOption[]) =>
    options.filter(each => isSelectedStyle(each, style)).map(optionKey)
  const option = (each: StyleOption) => {
    const label = `Aa (${getTranslation(each.name)})`
    const isSize = SUBTITLE_SIZES.includes(each)
    const { backgroundColor, color, textShadow } = subtitleStyle({ ...style, ...each.fields })
    const look = isSize
      ? { color: '#ffffff' }
      : { backgroundColor, color, textShadow, paddingHorizontal: s(6), borderRadius: s(3) }
    return (
      <SettingsOptionButton
        key={each.name}
        label={label}
        selected={isSelectedStyle(each, style)}
        animatorOptions={isSize ? buttons : outline}
        focusOptions={{ focusKey: optionKey(each) }}
        onPress={() => applyTrackStyleOption(each)}
      >
        <Text style={[look, { fontSize: getFontSize(LABEL_SIZES[each.name] ?? 'text-base') }]}>{label}</Text>
      </SettingsOptionButton>
    )
  }

  const column = { flex: 1, gap: s(2) }
  return (
    <PanelFrame
      testID="player_text_sizing"
      aria-label={getTranslation('subtitle_styling')}
      onClose={onClose}
      style={{ alignItems: 'center', justifyContent: 'center', backgroundColor: '#000000e6' }}
    >
      <View style={{ width: s(480), maxWidth: '92%', gap: s(16) }}>
        <View style={{ flexDirection: 'row', alignItems: 'center', gap: s(16) }}>
          <PanelButton
            focusOptions={{ focusKey: 'back-button', nextFocusDown: 'size', nextFocusRight: 'size' }}
            hasPreferredFocus
            onPress={onClose}
          />
          <PlayerText size="text-xl" bold>
            {getTranslation('subtitle_styling')}
          </PlayerText>
        </View>
        <View style={{ flexDirection: 'row', gap: s(24) }}>
          <FocusGroup
            role="radiogroup"
            focusKey="size"
            destinations={chosenOf(SUBTITLE_SIZES)}
            nextFocusUp="back-button"
            nextFocusLeft="back-button"
            style={column}
          >
            {SUBTITLE_SIZES.map(option)}
          </FocusGroup>
          <FocusGroup
            role="radiogroup"
            destinations={chosenOf(SUBTITLE_PRESETS)}
            nextFocusUp="back-button"
            style={column}
          >
            {SUBTITLE_PRESETS.map(option)}
          </FocusGroup>
        </View>
      </View>
      <View style={{ height: s(90), justifyContent: 'center', paddingHorizontal: s(16) }}>
        <Text
          testID="player_subtitle_sample"
          style={[
            subtitleStyle(style),
            {
              fontSize: getFontSize(SAMPLE_SIZES[style.fontSize] ?? 'text-4xl'),
              paddingHorizontal: s(8),
              textAlign: 'center',
            },
          ]}
        >
          {getTranslation('your_subtitles_will_look_like_this')}
        </Text>
      </View>
    </PanelFrame>
  )
}
