import { faPaperPlane } from '@fortawesome/free-solid-svg-icons/faPaperPlane'
import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { isPhone, isTV } from '../../base/app/device/platform'
import { OVERSCAN } from '../../base/app/layout/contentInsets'
import { getFontSize } from '../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../base/app/layout/insets'
import { getRealHeight, s } from '../../base/app/layout/sizes'
import { getLoadErrorKey } from '../../base/app/requests/serviceResponse'
import { contentStore } from '../../base/app/stores/contentStore'
import { useTranslation } from '../../base/app/texts/useTranslation'
import { ButtonFrame } from '../../kit/components/buttons/ButtonFrame'
import { ButtonSpinner } from '../../kit/components/buttons/ButtonIcon'
import { xmark } from '../../kit/components/icons/glyphs'
import { Icon } from '../../kit/components/icons/Icon'
import { KeyboardAvoidingView } from '../../kit/components/KeyboardAvoidingView'
import { LiveRegion } from '../../kit/components/texts/LiveRegion'
import { Text } from '../../kit/components/texts/Text'
import { FocusPressable } from '../../kit/focus/FocusPressable'
import { BLOCKED_DIRECTION } from '../../kit/focus/focusKeys'
import { View } from '../../kit/focus/primitives'
import { type ScrollHandle, ScrollView } from '../../kit/focus/scrolling/ScrollView'
import { scrollHalfPage } from '../../kit/focus/scrolling/scrollHalfPage'
import { DialogTexts } from '../../kit/modals/DialogLayer'
import { ModalShell } from '../../kit/modals/ModalShell'
import { askAssistant, pendingQuestion, type Question } from '../../services/assistant/askAssistant'
import { type AssistantColors, useAssistantColors } from './colors'
import { QuestionField } from './QuestionField'

type Message = { isQuestion?: boolean; text: string }

/** The panel opens with the assistant's last reply, if there is one. */
function initialMessages(): Message[] {
  const { lastAiMessage } = contentStore.getState()
  return lastAiMessage ? [{ text: lastAiMessage.message }] : []
}

export function AssistantPanel({ onClose }: { onClose: () => void }) {
  const translate = useTranslation()
  const colors = useAssistantColors()
  const insets = useSafeAreaInsets()
  const [messages, setMessages] = useState(initialMessages)
  const [question, setQuestion] = useState(() => pendingQuestion()?.text ?? '')
  const [isAwaitingReply, setAwaitingReply] = useState(false)
  const [errorKey, setErrorKey] = useState('')

  const awaitReply = async ({ text: questionText, reply }: Question) => {
    setAwaitingReply(true)
    setErrorKey('')
    try {
      const text = await reply
      setMessages(before => [...before, { isQuestion: true, text: questionText }, { text }])
      // Text that was typed in the meantime stays in the field.
      setQuestion(now => (now.trim() === questionText ? '' : now))
    } catch (error) {
      setErrorKey(getLoadErrorKey(error))
    }
    setAwaitingReply(false)
  }
  const ask = () => {
    const text = question.trim()
    if (text && !isAwaitingReply) void awaitReply(askAssistant(text))
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: only for a question that was pending when the panel opened
  useEffect(() => {
    const pending = pendingQuestion()
    if (pending) void awaitReply(pending)
  }, [])

  const margin = isTV() ? OVERSCAN : { vertical: 16, horizontal: 16 }
  return (
    <ModalShell onClose={onClose} placement={isPhone() ? 'bottom' : 'right'}>
      <KeyboardAvoidingView style={{ flexShrink: 1 }}>
        <View
          testID="assistant_panel"
          style={{
            width: isPhone() ? '100%' : s(isTV() ? 400 : 340),
            height: isPhone() ? getRealHeight() * 0.8 : getRealHeight(),
            flexShrink: 1,
            gap: s(12),
            paddingTop: s(margin.vertical),
            paddingLeft: s(16),
            paddingRight: s(margin.horizontal),
            paddingBottom: s(margin.vertical) + insets.bottom,
            backgroundColor: colors.background,
            borderRadius: isPhone() ? `${s(16)}px ${s(16)}px 0 0` : 0,
          }}
        >
          <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' }}>
            <DialogTexts>
              <Text style={{ color: colors.text, fontSize: getFontSize('text-2xl'), fontWeight: 700 }}>
                {translate('assistant')}
              </Text>
            </DialogTexts>
            {!isTV() && (
              <ButtonFrame
                testID="assistant_close"
                accessibilityLabel={translate('close')}
                onPress={onClose}
                style={{ width: s(36), height: s(36), borderRadius: s(18) }}
              >
                <Icon icon={xmark} color={colors.text} size={getFontSize('text-xl')} />
              </ButtonFrame>
            )}
          </View>
          <Conversation messages={messages} colors={colors} />
          <LiveRegion>
            {errorKey && (
              <Text testID="assistant_error" style={{ color: colors.text, fontSize: getFontSize('text-sm') }}>
                {translate(errorKey)}
              </Text>
            )}
          </LiveRegion>
          <View style={{ flexDirection: 'row', gap: s(8) }}>
            <QuestionField value={question} colors={colors} onChangeText={setQuestion} onSubmit={ask} />
            <ButtonFrame
              testID="assistant_send"
              accessibilityLabel={translate('assistant_send')}
              focusOptions={{ focusKey: 'assistant-send' }}
              onPress={ask}
              style={{ width: s(44), height: s(40), borderRadius: s(8), backgroundColor: colors.accent }}
            >
              {isAwaitingReply ? (
                <ButtonSpinner color={colors.onAccent} sizeClass="text-lg" />
              ) : (
                <Icon icon={faPaperPlane} color={colors.onAccent} size={getFontSize('text-lg')} />
              )}
            </ButtonFrame>
          </View>
        </View>
      </KeyboardAvoidingView>
    </ModalShell>
  )
}

/** The messages are inside a focusable element, so that the arrow keys can scroll them. */
function Conversation({ messages, colors }: { messages: readonly Message[]; colors: AssistantColors }) {
  const translate = useTranslation()
  const view = useRef<ScrollHandle>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: shows the newest message from its beginning
  useLayoutEffect(() => {
    const newest = view.current?.element?.firstElementChild?.lastElementChild as HTMLElement | null | undefined
    if (newest) view.current?.scrollToOffset({ offset: newest.offsetTop - s(8), animated: false })
  }, [messages])
  return (
    <FocusPressable
      // Screen readers announce the messages that are added to a log.
      role="log"
      testID="assistant_conversation"
      accessibilityLabel={messages.at(-1)?.text ?? translate('assistant_welcome')}
      focusOptions={{
        animator: { type: 'border', borderColor: colors.accent, borderWidth: s(2) },
        findNextFocus: direction => (scrollHalfPage(view.current, direction) ? BLOCKED_DIRECTION : undefined),
      }}
      style={{ flex: 1, minHeight: 0, borderRadius: s(8) }}
    >
      <ScrollView ref={view} style={{ height: '100%' }} contentContainerStyle={{ gap: s(8), padding: s(8) }}>
        {messages.length === 0 && (
          <Text style={{ color: colors.mutedText, fontSize: getFontSize('text-base') }}>
            {translate('assistant_welcome')}
          </Text>
        )}
        {messages.map(({ isQuestion, text }, index) => (
          <Text
            key={index}
            testID={isQuestion ? 'assistant_question' : 'assistant_reply'}
            style={{
              alignSelf: isQuestion ? 'flex-end' : 'flex-start',
              maxWidth: '88%',
              padding: s(10),
              borderRadius: s(10),
              color: isQuestion ? colors.onAccent : colors.text,
              backgroundColor: isQuestion ? colors.accent : colors.raisedBackground,
              fontSize: getFontSize('text-base'),
              whiteSpace: 'pre-line',
            }}
          >
            {text}
          </Text>
        ))}
      </ScrollView>
    </FocusPressable>
  )
}
