/*
 * Shows the conversation with the assistant and sends the next question. A question goes from the
 * field through `ask` to `askAssistant`, and `awaitReply` follows its promise: an answer adds
 * question and answer to `lines` together, a failure sets `fault` and leaves the typed text in
 * place. The request lives outside the component, so a panel opened while an answer is pending
 * takes up the same promise when it mounts. `Conversation` draws the lines and scrolls to the
 * newest one.
 */
import { faPaperPlane } from '@fortawesome/free-solid-svg-icons/faPaperPlane'
import { useEffect, useLayoutEffect, useRef, useState } from 'react'
import { isPhone, isTV } from '../app/device/platform'
import { OVERSCAN } from '../app/layout/contentInsets'
import { getFontSize } from '../app/layout/fontSize'
import { useSafeAreaInsets } from '../app/layout/insets'
import { getRealHeight, s } from '../app/layout/sizes'
import { getLoadErrorKey } from '../app/requests/serviceResponse'
import { contentStore } from '../app/stores/contentStore'
import { useTranslation } from '../app/texts/useTranslation'
import { ButtonFrame } from '../components/buttons/ButtonFrame'
import { ButtonSpinner } from '../components/buttons/ButtonIcon'
import { xmark } from '../components/icons/glyphs'
import { Icon } from '../components/icons/Icon'
import { KeyboardAvoidingView } from '../components/KeyboardAvoidingView'
import { LiveRegion } from '../components/texts/LiveRegion'
import { Text } from '../components/texts/Text'
import { FocusPressable } from '../focus/FocusPressable'
import { BLOCKED } from '../focus/focusKeys'
import { View } from '../focus/primitives'
import { type ScrollHandle, ScrollView } from '../focus/scrolling/ScrollView'
import { scrollHalfPage } from '../focus/scrolling/scrollHalfPage'
import { DialogTexts } from '../modals/DialogLayer'
import { ModalShell } from '../modals/ModalShell'
import { type PanelLook, usePanelLook } from './panelLook'
import { QuestionField } from './QuestionField'
import { askAssistant, pendingQuestion, type Question } from './service/askAssistant'

/**
 * Without `isQuestion` a line is a reply, which stands on the left; questions stand on the right
 * in the accent colour.
 */
type Line = { isQuestion?: boolean; text: string }

/** What was said last stands there again when the panel opens. */
function firstLines(): Line[] {
  // Only the answer is stored, so a reopened panel starts with one reply and without the question
  // that led to it. With nothing stored the list is empty, and the welcome text shows instead.
  const { lastAiMessage } = contentStore.getState()
  return lastAiMessage ? [{ text: lastAiMessage.message }] : []
}

/** The conversation with the assistant, and a field for the next question. */
export function AssistantPanel({ onClose }: { onClose: () => void }) {
  const translate = useTranslation()
  const look = usePanelLook()
  const insets = useSafeAreaInsets()
  const [lines, setLines] = useState(firstLines)
  // A question that still waits for its answer is put back into the field; `awaitReply` empties it
  // again when the answer comes.
  const [question, setQuestion] = useState(() => pendingQuestion()?.text ?? '')
  const [isWaiting, setWaiting] = useState(false)
  // A key for `translate`, not a finished text; empty while there is no fault.
  const [fault, setFault] = useState('')

  // Serves a new question as well as one taken over on mount. The question becomes a line only
  // together with its answer, so a failed one does not enter the conversation but can be sent
  // again from the field.
  const awaitReply = async ({ text: asked, reply }: Question) => {
    setWaiting(true)
    setFault('')
    try {
      const text = await reply
      // The updater form adds to the lines as they are when the answer arrives, not as they were
      // in the render that asked.
      setLines(before => [...before, { isQuestion: true, text: asked }, { text }])
      // What was typed in the meantime stays.
      setQuestion(now => (now.trim() === asked ? '' : now))
    } catch (error) {
      setFault(getLoadErrorKey(error))
    }
    // Reached after an answer and after a failure, because the catch ends the error. While it is
    // still true, `ask` does nothing.
    setWaiting(false)
  }
  const ask = () => {
    // Trimmed because `awaitReply` later compares this with the trimmed field: " hi " is sent as
    // "hi", and the field is still emptied afterwards.
    const asked = question.trim()
    // Blank text is ignored, and so is a press while an answer is awaited, which keeps the panel
    // to one question at a time.
    if (asked && !isWaiting) void awaitReply(askAssistant(asked))
  }
  // biome-ignore lint/correctness/useExhaustiveDependencies: what was asked before the panel opened
  useEffect(() => {
    // The text in the field is not enough here: the pending question also brings the promise to
    // wait for.
    const asked = pendingQuestion()
    if (asked) void awaitReply(asked)
  }, [])

  // A television may cut off the rim of the picture, so the panel keeps the overscan margins
  // there.
  const edge = isTV() ? OVERSCAN : { vertical: 16, horizontal: 16 }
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
            paddingTop: s(edge.vertical),
            paddingLeft: s(16),
            paddingRight: s(edge.horizontal),
            paddingBottom: s(edge.vertical) + insets.bottom,
            backgroundColor: look.background,
            borderRadius: isPhone() ? `${s(16)}px ${s(16)}px 0 0` : 0,
          }}
        >
          <View style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' }}>
            <DialogTexts>
              <Text style={{ color: look.text, fontSize: getFontSize('text-2xl'), fontWeight: 700 }}>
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
                <Icon icon={xmark} color={look.text} size={getFontSize('text-xl')} />
              </ButtonFrame>
            )}
          </View>
          <Conversation lines={lines} look={look} />
          <LiveRegion>
            {fault && (
              <Text testID="assistant_error" style={{ color: look.text, fontSize: getFontSize('text-sm') }}>
                {translate(fault)}
              </Text>
            )}
          </LiveRegion>
          <View style={{ flexDirection: 'row', gap: s(8) }}>
            <QuestionField value={question} look={look} onChangeText={setQuestion} onSubmit={ask} />
            <ButtonFrame
              testID="assistant_send"
              accessibilityLabel={translate('assistant_send')}
              focusOptions={{ focusKey: 'assistant-send' }}
              onPress={ask}
              style={{ width: s(44), height: s(40), borderRadius: s(8), backgroundColor: look.accent }}
            >
              {isWaiting ? (
                <ButtonSpinner color={look.onAccent} sizeClass="text-lg" />
              ) : (
                <Icon icon={faPaperPlane} color={look.onAccent} size={getFontSize('text-lg')} />
              )}
            </ButtonFrame>
          </View>
        </View>
      </KeyboardAvoidingView>
    </ModalShell>
  )
}

/** With the focus on it, the arrows read it. */
function Conversation({ lines, look }: { lines: readonly Line[]; look: PanelLook }) {
  const translate = useTranslation()
  const view = useRef<ScrollHandle>(null)
  // biome-ignore lint/correctness/useExhaustiveDependencies: the newest line is to be read, from its beginning
  useLayoutEffect(() => {
    // This relies on the scroll element holding one container whose last child is the newest line.
    // Another wrapper, or an element after the lines, would make it scroll to the wrong place.
    // After an answer the last child is the answer, not its question.
    const newest = view.current?.element?.firstElementChild?.lastElementChild as HTMLElement | null | undefined
    // A layout effect runs before the browser paints, so the list is not first seen at its old
    // position. Stopping s(8) short leaves a gap above the line.
    if (newest) view.current?.scrollToOffset({ offset: newest.offsetTop - s(8), animated: false })
  }, [lines])
  return (
    <FocusPressable
      // What comes into it is read out.
      role="log"
      testID="assistant_conversation"
      accessibilityLabel={lines.at(-1)?.text ?? translate('assistant_welcome')}
      focusOptions={{
        animator: { type: 'border', borderColor: look.accent, borderWidth: s(2) },
        // While there is more to scroll, an arrow moves the text by half a page and the focus
        // stays. At the end, undefined lets the arrow move the focus on.
        findNextFocus: direction => (scrollHalfPage(view.current, direction) ? BLOCKED : undefined),
      }}
      style={{ flex: 1, minHeight: 0, borderRadius: s(8) }}
    >
      <ScrollView ref={view} style={{ height: '100%' }} contentContainerStyle={{ gap: s(8), padding: s(8) }}>
        {lines.length === 0 && (
          <Text style={{ color: look.quiet, fontSize: getFontSize('text-base') }}>
            {translate('assistant_welcome')}
          </Text>
        )}
        {lines.map(({ isQuestion, text }, index) => (
          <Text
            key={index}
            testID={isQuestion ? 'assistant_question' : 'assistant_reply'}
            style={{
              alignSelf: isQuestion ? 'flex-end' : 'flex-start',
              maxWidth: '88%',
              padding: s(10),
              borderRadius: s(10),
              color: isQuestion ? look.onAccent : look.text,
              backgroundColor: isQuestion ? look.accent : look.raised,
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
