import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { TileImage } from '../../../kit/components/images/TileImage'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import type { TileStyle } from '../../../services/content/catalogue/tileStyles'

type Props = { tileStyle: TileStyle | null; width: number; height: number; testID?: string }

/** The image or gradient that the operator has set as the background of a single item. */
export function TileBackdrop({ tileStyle, width, height, testID }: Props) {
  const { image, gradient } = tileStyle ?? {}
  if (image) {
    const uri = getCorrectStoragePrefix({ imageUrl: image, width, height })
    return (
      <View style={StyleSheet.absoluteFill}>
        <TileImage uri={uri} width="100%" height="100%" disablePlaceholder testID={testID} />
      </View>
    )
  }
  if (!gradient) return null
  return <View testID={testID} style={[StyleSheet.absoluteFill, { backgroundImage: `linear-gradient(${gradient})` }]} />
}
