// The covers of a playlist, as a stack of cards or as a two-by-two collage.
import type { CSSProperties } from 'react'
import { s } from '../../../base/app/layout/sizes'
import { TileImage } from '../../../kit/components/images/TileImage'
import { View } from '../../../kit/focus/primitives'
import { type ArtworkLayer, stackPeek, stackStep } from './artwork'

type Props = {
  layers: readonly ArtworkLayer[]
  width: number
  height: number
  borderRadius: number
  background: string
}

const FAN_SHIFT = 18
const FAN_TURN = 2.5

/** In a fanned-out stack, the second card moves to the right and the third to the left. */
function fanTransform(offset: number): string {
  if (offset === 0) return 'none'
  const side = offset % 2 === 1 ? 1 : -1
  return `translateX(${side * s(FAN_SHIFT)}px) rotate(${side * FAN_TURN}deg)`
}

/** `ring` is the box shadow of the front card, for stacks that fan out with the focus. */
export function StackArtwork({ layers, width, height, borderRadius, background, ring }: Props & { ring?: string }) {
  const peek = stackPeek(layers.length)
  return (
    <View className={ring && 'playlist-fan'} style={{ width, height: height + peek }}>
      {[...layers].reverse().map(({ image, offset }) => {
        const inset = offset * stackStep()
        const cardWidth = width - 2 * inset
        return (
          <View
            key={offset}
            className={offset === 0 ? 'playlist-card playlist-card-front' : 'playlist-card'}
            style={{
              position: 'absolute',
              left: inset,
              top: peek - inset,
              width: cardWidth,
              height,
              borderRadius,
              overflow: 'hidden',
              backgroundColor: background,
              ...({ '--fanned': fanTransform(offset), '--ring': ring } as CSSProperties),
            }}
          >
            {image && (
              <TileImage uri={image} width={cardWidth} height={height} borderRadius={borderRadius} contentFit="cover" />
            )}
          </View>
        )
      })}
    </View>
  )
}

const GAP = 2

export function CollageArtwork({ layers, width, height, borderRadius, background }: Props) {
  const [cellWidth, cellHeight] = [(width - s(GAP)) / 2, (height - s(GAP)) / 2]
  return (
    <View
      style={{ flexDirection: 'row', flexWrap: 'wrap', gap: s(GAP), width, height, borderRadius, overflow: 'hidden' }}
    >
      {[0, 1, 2, 3].map(index => {
        const image = layers[index]?.image
        return (
          <View key={index} style={{ width: cellWidth, height: cellHeight, backgroundColor: background }}>
            {image && <TileImage uri={image} width={cellWidth} height={cellHeight} contentFit="cover" />}
          </View>
        )
      })}
    </View>
  )
}
