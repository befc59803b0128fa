import { faStar } from '@fortawesome/free-solid-svg-icons/faStar'
import { useState } from 'react'
import { getCorrectStoragePrefix } from '../../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { testID } from '../../../../base/app/testId'
import { useTagStyles } from '../../../../elements/tiles/tags/styles'
import { Icon } from '../../../../kit/components/icons/Icon'
import { Image } from '../../../../kit/components/images/Image'
import { Pressable } from '../../../../kit/components/Pressable'
import { Text } from '../../../../kit/components/texts/Text'
import { View } from '../../../../kit/focus/primitives'
import { colorShade } from '../../../../kit/styles/colors'
import { useFocusStyles } from '../../../../kit/styles/focusStyles'
import type { CastEntry } from '../../../../services/details/contributorScreens'

/** In design units. */
export const ACTOR_TILE_SIZE = 75

const ID = 'actors_list_landscape'
const DISC = { width: '100%', height: '100%', borderRadius: '50%', backgroundColor: '#000000' } as const

type Props = { entry: CastEntry; index: number; onPress?: (entry: CastEntry) => void }

export function ActorTile({ entry, index, onPress }: Props) {
  const { name, photo, image, role, charname } = entry
  const { color } = useTagStyles()
  const { focus } = useFocusStyles({ elementType: 'Rails' })
  const [failed, setFailed] = useState<string>()
  const imageUrl = photo || image
  const uri = imageUrl && getCorrectStoragePrefix({ imageUrl, width: s(64), height: s(64), contentType: 'Actors' })
  const side = s(ACTOR_TILE_SIZE)
  const animator = [
    { type: 'scale', scale: 1.05, duration: 150, scaleToRight: index === 0 },
    { type: 'border', borderWidth: s(3), borderColor: focus.borderColor || focus.backgroundColor || color },
  ]
  const text = { color, fontSize: getFontSize('text-sm'), textAlign: 'center' } as const
  return (
    <View testID={`${ID}_view_container`} style={{ width: side }}>
      <Pressable
        testID={testID('actors_list', 'landscape', 'item', 'button', name || index)}
        accessibilityLabel={name}
        focusOptions={{ animator }}
        style={{ width: side, height: side, borderRadius: side }}
        onPress={onPress && (() => onPress(entry))}
      >
        {uri && uri !== failed ? (
          <Image uri={uri} style={DISC} onError={() => setFailed(uri)} />
        ) : (
          <View
            testID={`${ID}_placeholder`}
            style={{ ...DISC, opacity: 0.7, alignItems: 'center', justifyContent: 'center' }}
          >
            <Icon icon={faStar} size={getFontSize('text-4xl')} color={colorShade(color, 95)} />
          </View>
        )}
      </Pressable>
      <View testID={`${ID}_name_container`} style={{ minHeight: s(45), marginTop: s(4) }}>
        <Text testID={`${ID}_name`} numberOfLines={2} style={{ ...text, fontWeight: 'bold' }}>
          {name?.replace(' ', '\n')}
        </Text>
        <Text testID={`${ID}_role`} numberOfLines={1} style={{ ...text, opacity: 0.5 }}>
          {(role ?? '') + (charname ?? '')}
        </Text>
      </View>
    </View>
  )
}
