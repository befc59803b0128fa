// The common layout of the panels with episodes and chapters: a back button, a description, and a row below them.
import { faArrowLeft } from '@fortawesome/free-solid-svg-icons/faArrowLeft'
import type { ReactNode } from 'react'
import { isPhone, isTV } from '../../../base/app/device/platform'
import { OVERSCAN } from '../../../base/app/layout/contentInsets'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import type { ButtonStyling } from '../../../kit/components/buttons/buttonLook'
import { RoundPlayerButton } from '../../../kit/components/buttons/RoundPlayerButton'
import { type Style, View } from '../../../kit/focus/primitives'
import { PlayerText } from '../../player/PlayerText'
import { PanelFrame } from '../../player/panels/PanelFrame'
import { AudioPlayerHeader } from '../controls/AudioPlayerHeader'

export const SECONDARY_TEXT_COLOR = '#e3e2e6'

type Props = {
  testIDs: Record<'panel' | 'content' | 'back' | 'title' | 'description', string> & { about?: string; row?: string }
  focusKeys: { back: string; list: string }
  title: string
  description: string
  styling: ButtonStyling
  margin: number
  background: Style
  hideHeader?: boolean
  /** Puts the focus on the back button instead of the row. */
  startsOnBack?: boolean
  onClose: () => void
  children: ReactNode
}

export function UnitListPanel(props: Props) {
  const { testIDs, focusKeys, title, description, styling, margin, background, onClose, children } = props
  const paddingBottom = Math.max(s(isTV() ? OVERSCAN.vertical : 24), useSafeAreaInsets().bottom)
  return (
    <PanelFrame testID={testIDs.panel} aria-label={title} onClose={onClose} style={background}>
      {!props.hideHeader && <AudioPlayerHeader />}
      <View
        testID={testIDs.content}
        style={{ flex: 1, paddingTop: s(isPhone() ? 18 : isTV() ? 70 : 58), paddingBottom }}
      >
        <View style={{ flex: 1, minHeight: s(44), alignItems: 'flex-start', paddingHorizontal: margin }}>
          <RoundPlayerButton
            testID={testIDs.back}
            icon={faArrowLeft}
            translatedTitle={getTranslation('back')}
            textVisibility="never"
            styling={styling}
            customDimension={s(40)}
            noMargin
            hasPreferredFocus={props.startsOnBack}
            focusOptions={{ focusKey: focusKeys.back, nextFocusDown: focusKeys.list }}
            onPress={onClose}
          />
        </View>
        <View testID={testIDs.about} style={{ gap: s(8), marginBottom: s(12), paddingHorizontal: margin }}>
          <PlayerText testID={testIDs.title} size="text-2xl" bold>
            {title}
          </PlayerText>
          {description && (
            <PlayerText
              testID={testIDs.description}
              size="text-lg"
              numberOfLines={4}
              style={{ color: SECONDARY_TEXT_COLOR }}
            >
              {description}
            </PlayerText>
          )}
        </View>
        <View testID={testIDs.row} className="rail-hover-wrapper">
          {children}
        </View>
      </View>
    </PanelFrame>
  )
}
