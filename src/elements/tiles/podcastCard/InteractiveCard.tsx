// A podcast's card with its newest episode.
import { useRef, useState } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { testID } from '../../../base/app/testId'
import { Pressable } from '../../../kit/components/Pressable'
import { rectInWindow } from '../../../kit/focus/moving/elementOffsets'
import { View } from '../../../kit/focus/primitives'
import type { TileProps } from '../props'
import { CardSpotlightOverlay, type SpotlightPosition } from './CardSpotlightOverlay'
import { CardBody, CardButtons, CardHeader, CardPoster } from './cardSections'
import { type Card, useCard, useCardActions } from './useCard'
import './podcastCard.css'

type Props = { tile: TileProps; card: Card }

export function InteractiveCard(tile: TileProps) {
  const card = useCard(tile)
  if (card.episode) return isTV() ? <RemoteCard tile={tile} card={card} /> : <PointerCard tile={tile} card={card} />
  return (
    <View style={card.frame}>
      <CardHeader card={card} />
      <CardPoster card={card} />
    </View>
  )
}

const edgesOf = ({ isFirstRow, isLastRow }: TileProps) => ({ isFirstRow, isLastRow })

const frameOf = ({ tile, card }: Props) => ({
  ...edgesOf(tile),
  testID: testID('interactivecard', 'card', card.show._id),
  animatorOptions: card.look.focusStyles,
  style: card.frame,
})

function RemoteCard(props: Props) {
  const { tile, card } = props
  const { actions } = useCardActions(card, tile.onPress)
  const element = useRef<HTMLDivElement>(null)
  // `count` is the overlay's key: the card may be pressed again while the last spotlight is still closing.
  const [spotlight, setSpotlight] = useState<{ count: number; position: SpotlightPosition }>()

  function open(): void {
    const position = element.current && rectInWindow(element.current)
    if (position) setSpotlight(last => ({ count: (last?.count ?? 0) + 1, position }))
  }

  return (
    <>
      <Pressable
        {...frameOf(props)}
        focusOptions={tile.focusOptions}
        hasPreferredFocus={tile.initialFocusToken}
        ref={element}
        onPress={open}
      >
        <CardHeader card={card} />
        <CardPoster card={card} />
        <CardBody card={card} />
      </Pressable>
      {spotlight && (
        <CardSpotlightOverlay
          key={spotlight.count}
          card={card}
          actions={actions}
          position={spotlight.position}
          edges={edgesOf(tile)}
          onClose={() => setSpotlight(undefined)}
        />
      )}
    </>
  )
}

/** The card isn't focusable, but the elements inside it are. */
function PointerCard(props: Props) {
  const { tile, card } = props
  const { actions, isBusy } = useCardActions(card, tile.onPress)
  return (
    <Pressable {...frameOf(props)} role="group" focusable={false} className="podcast-card">
      <CardHeader card={card} onPressInfo={actions.moreInfo} />
      <Pressable
        testID={testID('interactivecard', 'open', card.show._id)}
        onPress={actions.openShow}
        style={{ flex: 1 }}
      >
        <CardPoster card={card} />
        <CardBody card={card} />
      </Pressable>
      <CardButtons card={card} actions={actions} playDisabled={isBusy} />
    </Pressable>
  )
}
