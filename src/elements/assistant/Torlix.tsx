import dayjs from 'dayjs'
import relativeTime from 'dayjs/plugin/relativeTime'
import { useState } from 'react'
import { getContentInset, getRailLeftOffsets, getScreenCategory } from '../../base/app/layout/contentInsets'
import { getFontSize } from '../../base/app/layout/fontSize'
import { s } from '../../base/app/layout/sizes'
import { useResolvedScreenName } from '../../base/app/routes/currentScreen'
import { type ContentState, useContentStore } from '../../base/app/stores/contentStore'
import { useTranslation } from '../../base/app/texts/useTranslation'
import type { ElementStyling } from '../../base/schemas/descriptor/elements'
import { type FirstFocusToken, Pressable } from '../../kit/components/Pressable'
import { Text } from '../../kit/components/texts/Text'
import type { FocusKeys } from '../../kit/focus/nodes'
import { View } from '../../kit/focus/primitives'
import { useFocusStyles } from '../../kit/styles/focusStyles'
import { AssistantAvatar } from './AssistantAvatar'
import { AssistantPanel } from './AssistantPanel'
import { useAssistantColors } from './colors'

dayjs.extend(relativeTime)

type Props = {
  styling: ElementStyling & { general?: { border_radius?: string | number } }
  lastMessage?: ContentState['lastAiMessage']
  initialFocusToken?: FirstFocusToken
  railIndex?: number
  railFocusKey?: string
  railNextFocusUp?: FocusKeys
  railNextFocusDown?: FocusKeys
  nextFocusLeft?: FocusKeys
  onFocus?: (item: undefined, styling: ElementStyling) => void
  onWrapperFocus?: (railIndex: number, event: undefined, hasNoItems: boolean) => void
}

/** A card among the rails with the assistant's last reply, or a welcome. */
export function Torlix(props: Props) {
  const { styling, railIndex = 0, initialFocusToken, onFocus, nextFocusLeft = 'side-menu' } = props
  // `props.lastMessage` may be older than the store's message.
  const lastMessage = useContentStore(state => state.lastAiMessage) ?? props.lastMessage
  const translate = useTranslation()
  const { accent, background, text, mutedText } = useAssistantColors()
  const screenName = useResolvedScreenName()
  const { containerMarginLeft, listPaddingLeft } = getRailLeftOffsets({ isRailColored: false, screenName })
  const sides = {
    marginLeft: containerMarginLeft + listPaddingLeft,
    marginRight: getContentInset(getScreenCategory(screenName)),
  }
  const [isOpen, setOpen] = useState(false)
  const message = lastMessage?.message ?? translate('assistant_welcome')
  return (
    <View testID="assistant_card_row" style={{ ...sides, marginBottom: s(24), marginTop: s(8) }}>
      <Pressable
        testID="assistant_card"
        animatorOptions={useFocusStyles({ elementType: 'Rails' })}
        forbidScaleAnimation
        hasPreferredFocus={initialFocusToken}
        focusOptions={{
          focusKey: props.railFocusKey,
          nextFocusUp: props.railNextFocusUp,
          nextFocusDown: props.railNextFocusDown,
          nextFocusLeft,
        }}
        onFocus={() => {
          onFocus?.(undefined, styling)
          props.onWrapperFocus?.(railIndex, undefined, true)
        }}
        onPress={() => setOpen(true)}
        style={{
          flexDirection: 'row',
          alignItems: 'center',
          gap: s(14),
          width: '100%',
          maxWidth: s(560),
          padding: s(14),
          borderRadius: s(Number(styling.general?.border_radius ?? styling.placement?.border_radius ?? 8)),
          backgroundColor: background,
        }}
      >
        <View
          style={{
            flexShrink: 0,
            alignItems: 'center',
            justifyContent: 'center',
            width: s(44),
            height: s(44),
            borderRadius: s(22),
            backgroundColor: accent,
          }}
        >
          <AssistantAvatar iconSize={getFontSize('text-xl')} />
        </View>
        <View style={{ flex: 1, minWidth: 0, gap: s(2) }}>
          <View style={{ flexDirection: 'row', justifyContent: 'space-between', gap: s(8) }}>
            <Text style={{ color: text, fontSize: getFontSize('text-lg'), fontWeight: 700 }}>
              {translate('assistant')}
            </Text>
            {lastMessage && (
              <Text testID="assistant_card_age" style={{ color: mutedText, fontSize: getFontSize('text-sm') }}>
                {dayjs(lastMessage.ts).fromNow()}
              </Text>
            )}
          </View>
          <Text
            testID="assistant_card_text"
            numberOfLines={2}
            style={{ color: mutedText, fontSize: getFontSize('text-base') }}
          >
            {message}
          </Text>
        </View>
      </Pressable>
      {isOpen && <AssistantPanel onClose={() => setOpen(false)} />}
    </View>
  )
}
