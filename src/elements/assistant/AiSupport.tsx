import { useState } from 'react'
import { isTV } from '../../base/app/device/platform'
import { OVERSCAN } from '../../base/app/layout/contentInsets'
import { getFontSize } from '../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../base/app/layout/insets'
import { s } from '../../base/app/layout/sizes'
import { useTranslation } from '../../base/app/texts/useTranslation'
import { ButtonFrame } from '../../kit/components/buttons/ButtonFrame'
import type { FocusOptions } from '../../kit/focus/FocusPressable'
import { View } from '../../kit/focus/primitives'
import { AssistantAvatar } from './AssistantAvatar'
import { AssistantPanel } from './AssistantPanel'
import { useAssistantColors } from './colors'

/** The assistant's chat bubble, which opens the conversation. */
export function AiSupport({ chatBubbleFocusOptions }: { chatBubbleFocusOptions?: FocusOptions }) {
  const translate = useTranslation()
  const { accent } = useAssistantColors()
  const { bottom } = useSafeAreaInsets()
  const [isOpen, setOpen] = useState(false)
  const margin = isTV() ? OVERSCAN : { vertical: 12, horizontal: 12 }
  return (
    <>
      <View style={{ position: 'absolute', right: s(margin.horizontal), bottom: s(margin.vertical) + bottom }}>
        <ButtonFrame
          testID="assistant_bubble"
          accessibilityLabel={translate('assistant')}
          focusOptions={{ focusKey: 'assistant-bubble', ...chatBubbleFocusOptions }}
          onPress={() => setOpen(true)}
          style={{ width: s(52), height: s(52), borderRadius: s(26), backgroundColor: accent }}
        >
          <AssistantAvatar iconSize={getFontSize('text-2xl')} />
        </ButtonFrame>
      </View>
      {isOpen && <AssistantPanel onClose={() => setOpen(false)} />}
    </>
  )
}
