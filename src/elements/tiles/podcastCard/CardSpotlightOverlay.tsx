// Dims the screen, and covers the pressed podcast card with a copy that has buttons.
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { s } from '../../../base/app/layout/sizes'
import { useBackHandler } from '../../../base/app/routes/backHandler'
import { testID } from '../../../base/app/testId'
import { Pressable } from '../../../kit/components/Pressable'
import { suppressNextFocusAnimation } from '../../../kit/focus/focus'
import { Overlay } from '../../../kit/focus/Overlay'
import { type StyleRecord, StyleSheet, View } from '../../../kit/focus/primitives'
import { Screen } from '../../../kit/focus/Screen'
import { focusScale, type RowEdgeFlags } from '../../../kit/styles/focusAnimators'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { cardMeasures } from './cardMeasures'
import { CardBody, CardButtons, CardHeader, CardPoster } from './cardSections'
import type { Card, CardActions } from './useCard'

/** The card's position in the window, without its focus animation. */
export type SpotlightPosition = { left: number; top: number }

type Props = { card: Card; actions: CardActions; position: SpotlightPosition; edges: RowEdgeFlags; onClose: () => void }

/** "masking": the copy without buttons still covers the card while the focus returns to it. */
type Phase = 'opening' | 'open' | 'hiding' | 'masking'

/**
 * Also reaches the CSS as `--hide`, so the style sheet can use the same duration as the timer.
 */
const HIDE_MS = 220
const MASK_MS = 200
const TRAPPED = { trapFocusUp: true, trapFocusDown: true, trapFocusLeft: true, trapFocusRight: true }

export const CardSpotlightOverlay = (props: Props) => (
  <Overlay onError={props.onClose}>
    <Spotlight {...props} />
  </Overlay>
)

/**
 * Draws two copies in the same frame: a plain one, hidden from assistive technology, and above it
 * one with buttons. In the masking phase the scrim and the buttons are gone, and the plain copy
 * alone covers the card.
 */
function Spotlight({ card, actions, position, edges, onClose }: Props) {
  const { phase, hide, element } = usePhase(onClose)
  const frame = copyFrame(card, position, edges)
  // Closes at once, without the hiding and masking phases, and before the action runs.
  const closeThen = (action: () => void) => () => {
    onClose()
    action()
  }
  const { openShow, play, trailer, moreInfo } = actions
  // Absent trailer and info actions stay absent instead of becoming functions that would only
  // close the spotlight.
  const closingActions = {
    openShow: closeThen(openShow),
    play: closeThen(play),
    trailer: trailer && closeThen(trailer),
    moreInfo: moreInfo && closeThen(moreInfo),
  }
  return (
    <View
      ref={element}
      testID="interactivecard_spotlight"
      className="spotlight"
      dataSet={{ phase }}
      style={{ ...StyleSheet.absoluteFill, ...{ '--hide': `${HIDE_MS}ms`, '--rise': `${s(10)}px` } }}
    >
      {phase !== 'masking' && (
        <Pressable testID="interactivecard_scrim" className="spotlight-scrim" focusable={false} onPress={hide} />
      )}
      <View aria-hidden style={frame}>
        <CardHeader card={card} />
        <CardPoster card={card} />
        <CardBody card={card} />
      </View>
      {phase !== 'masking' && <CopyWithButtons card={card} actions={closingActions} frame={frame} />}
    </View>
  )
}

/**
 * Runs the phases in order: opening, open, hiding, masking, then `onClose`. `hide` starts the way
 * out for the scrim and the back key; the effects below drive the rest.
 */
function usePhase(onClose: () => void) {
  const [phase, setPhase] = useState<Phase>('opening')
  const element = useRef<HTMLDivElement>(null)
  // During masking a further call is ignored, otherwise the buttons would mount again and the
  // timers start over.
  const hide = () => setPhase(now => (now === 'masking' ? now : 'hiding'))
  useBackHandler(() => {
    hide()
    return true
  }, [])

  // Forces a layout, because the CSS transition needs a start state.
  useEffect(() => {
    element.current?.getBoundingClientRect()
    // Moves on only from opening, so a hide that came first isn't undone.
    setPhase(now => (now === 'opening' ? 'open' : now))
  }, [])

  // Lets the timer call the latest `onClose` without restarting when the parent passes a new
  // function.
  const close = useEffectEvent(onClose)
  useLayoutEffect(() => {
    // In this phase the copy with buttons unmounts and the focus returns to the card, which should
    // not animate under its cover.
    if (phase === 'masking') suppressNextFocusAnimation()
    else if (phase !== 'hiding') return
    // From `hide` to `onClose` it takes 220 + 200 = 420 ms. The cleanup stops a pending timer if
    // the phase changes or the overlay unmounts.
    const timer = phase === 'hiding' ? setTimeout(setPhase, HIDE_MS, 'masking') : setTimeout(() => close(), MASK_MS)
    return () => clearTimeout(timer)
  }, [phase])
  return { phase, hide, element }
}

/** Makes the copy look like the focused card. */
function copyFrame({ frame, look }: Card, { left, top }: SpotlightPosition, edges: RowEdgeFlags): StyleRecord {
  const { borderWidth = 0, borderColor = 'transparent', borderRadius = 4 } = look.focusStyles.focus
  // A card in the first row grows downwards and one in the last row upwards; if a row is both,
  // first wins.
  const verticalOrigin = edges.isFirstRow ? 'top' : edges.isLastRow ? 'bottom' : 'center'
  // The border is taken out of the padding, so the content keeps its place: a pad of 8 with a
  // border of 3 leaves 5. `left` and `top` are unscaled, as the transform applies the focus scale.
  return {
    ...frame,
    position: 'absolute',
    left,
    top,
    overflow: 'hidden',
    padding: Math.max(0, cardMeasures().pad - borderWidth),
    borderWidth,
    borderColor,
    borderRadius: s(borderRadius),
    transform: `scale(${focusScale(look.focusStyles)})`,
    transformOrigin: `center ${verticalOrigin}`,
  }
}

function CopyWithButtons({ card, actions, frame }: Pick<Props, 'card' | 'actions'> & { frame: StyleRecord }) {
  // The ring takes the focus colours of buttons: the border first if the card has an inset, else
  // the background, then the border, then white.
  const { focus } = useFocusStyles({ elementType: 'Buttons' })
  // A ring shows the focus of the poster, because the image would hide a focus background.
  const ring = (card.inset > 0 && focus.borderColor) || focus.backgroundColor || focus.borderColor || '#ffffff'
  // Focus can't leave this copy in any direction while it is mounted, and unmounting it gives the
  // focus back.
  return (
    <Screen className="spotlight-copy" focusOptions={{ ...TRAPPED, restoreFocusOnUnmount: true }} style={frame}>
      <CardHeader card={card} onPressInfo={actions.moreInfo} />
      <Pressable
        testID={testID('interactivecard', 'show', 'button')}
        accessibilityLabel={card.show.name}
        className="spotlight-poster"
        onPress={actions.openShow}
        style={{ borderRadius: s(4), ...{ '--ring': `0 0 0 ${s(3)}px ${ring}` } }}
      >
        <CardPoster card={card} />
      </Pressable>
      <CardBody card={card} />
      <View className="spotlight-buttons">
        <CardButtons card={card} actions={actions} playHasPreferredFocus />
      </View>
    </Screen>
  )
}
