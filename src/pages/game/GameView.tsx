// The page of a game: its artwork and a back button.
import { getCorrectStoragePrefix } from '../../base/app/items/storagePrefix'
import { s } from '../../base/app/layout/sizes'
import { useRealDimensions } from '../../base/app/layout/windowDimensions'
import { Navigation } from '../../base/app/routes/navigation'
import type { ScreenComponent } from '../../base/app/routes/screenRegistry'
import { useContentStore } from '../../base/app/stores/contentStore'
import { FormButton } from '../../kit/components/buttons/FormButton'
import { GradientOverlay } from '../../kit/components/gradients/GradientOverlay'
import { Image } from '../../kit/components/images/Image'
import { ScreenWrapper } from '../../kit/components/ScreenWrapper'
import { CentredText } from '../../kit/components/texts/CentredText'
import { StyleSheet, View } from '../../kit/focus/primitives'

/**
 * The game comes from the content store and not from `route`, which only names the test id.
 * `gameNav.item` therefore has to be set for the artwork and the name to appear.
 */
export const GameView: ScreenComponent = ({ route }) => {
  const game = useContentStore(state => state.gameNav.item)
  const { width, height } = useRealDimensions()
  // Without a game or its images both default to an empty string, and the page still renders with
  // its back button.
  const { poster = '', background = '' } = game?.images ?? {}
  // An empty URL becomes undefined instead of being turned into a storage address. The backdrop
  // asks for the background image, or else the poster, blurred and at window size.
  const sizedImageUrl = (imageUrl: string, size: { width: number; height: number; blur?: number }) =>
    imageUrl ? getCorrectStoragePrefix({ imageUrl, contentType: 'Games', ...size }) : undefined
  // One object sizes both the request and the drawn box, so they can't drift apart. The shape is
  // 2:3, and rounding keeps the requested pixels whole.
  const posterSize = { width: Math.round(s(160)), height: Math.round(s(240)) }
  return (
    <ScreenWrapper style={{ flex: 1 }}>
      <View
        testID={`route_${route.name}`}
        style={{ flex: 1, alignItems: 'center', justifyContent: 'center', gap: s(18), overflow: 'hidden' }}
      >
        <Image
          uri={sizedImageUrl(background || poster, { width, height, blur: 30 })}
          style={{ ...StyleSheet.absoluteFill, width: '100%', height: '100%' }}
        />
        <GradientOverlay type="details-audio" />
        <Image
          uri={sizedImageUrl(poster, posterSize)}
          style={{ ...posterSize, position: 'relative', borderRadius: s(8) }}
        />
        <CentredText size="text-3xl" bold>
          {game?.name}
        </CentredText>
        <FormButton label="back" focusKey="game-back" hasPreferredFocus width={s(160)} onPress={Navigation.goBack} />
      </View>
    </ScreenWrapper>
  )
}
