import { faStar } from '@fortawesome/free-solid-svg-icons/faStar'
import { useState } from 'react'
import { FOCUS_SCALE } from '../../../../base/app/constants'
import { getCorrectStoragePrefix } from '../../../../base/app/items/storagePrefix'
import { getContentInset } from '../../../../base/app/layout/contentInsets'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { getTranslation } from '../../../../base/app/texts/texts'
import { useTagStyles } from '../../../../elements/tiles/tags/styles'
import { buttonLook } from '../../../../kit/components/buttons/buttonLook'
import { Icon } from '../../../../kit/components/icons/Icon'
import { Image } from '../../../../kit/components/images/Image'
import { Pressable } from '../../../../kit/components/Pressable'
import { Text } from '../../../../kit/components/texts/Text'
import { ItemSizeEvaluator } from '../../../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../../../kit/focus/primitives'
import { colorShade } from '../../../../kit/styles/colors'
import { useNetworkContext } from '../../../../services/content/connection/network'
import { type CastEntry, openActorFromCast } from '../../../../services/details/contributorScreens'
import { type DetailsRowProps, isProgramPage } from '../../rows/rowProps'
import { portraitCast } from './portraitCast'

const ID = 'actors_list_portrait'
// In design units.
const TILE = { width: 99, height: 149 }
const NAME_GAP = 4
/** Leaves room for the three lines of text below a photo, which don't shrink with it on narrow phones. */
const tileHeight = () => Math.max(s(TILE.height), s(TILE.width + NAME_GAP) + 3.6 * getFontSize('text-sm'))
const animator = { type: 'scale', scale: FOCUS_SCALE, duration: 150 }

/** The cast of a title as a row of photos. */
export function PortraitActorsRowImages({ styling, ...subject }: DetailsRowProps) {
  const { photoEntries } = portraitCast(subject)
  if (photoEntries.length === 0) return null
  const inset = getContentInset('details')
  const onSelectActor = isProgramPage(subject.type) ? undefined : openActorFromCast
  return (
    <View testID={`${ID}_container`}>
      <View testID={`${ID}_title_wrapper`} style={{ marginHorizontal: inset, marginBottom: s(8) }}>
        <Text testID={`${ID}_title`} style={[buttonLook(styling).label, { fontSize: getFontSize('text-lg') }]}>
          {getTranslation('cast_and_crew')}
        </Text>
      </View>
      <ItemSizeEvaluator
        horizontal
        aria-label={getTranslation('cast_and_crew')}
        data={photoEntries}
        keyExtractor={({ name }, index) => `${index}-${name}`}
        renderItem={({ item }) => <PortraitActorItem item={item} onSelectActor={onSelectActor} />}
        itemSize={s(TILE.width)}
        itemHeight={tileHeight()}
        itemSeperatorSize={s(10)}
        contentContainerStyle={{ paddingLeft: inset, paddingRight: inset }}
      />
    </View>
  )
}

function PortraitActorItem({ item, onSelectActor }: { item: CastEntry; onSelectActor?: (entry: CastEntry) => void }) {
  const { name, photo, image, role, charname } = item
  const { color } = useTagStyles()
  const { connected } = useNetworkContext()
  const [failed, setFailed] = useState<string>()
  const imageUrl = photo || image
  const uri = imageUrl && getCorrectStoragePrefix({ imageUrl, width: 120, height: 120, contentType: 'Actors' })
  const width = s(TILE.width)
  const disc = { width, height: width, borderRadius: '50%', backgroundColor: '#000' } as const
  const text = { width, color, fontSize: getFontSize('text-sm'), textAlign: 'center' } as const
  return (
    <Pressable
      testID={`${ID}_button`}
      focusOptions={{ animator }}
      onPress={onSelectActor && (() => onSelectActor(item))}
    >
      <View testID={`${ID}_item_container`} style={{ width, height: tileHeight() }}>
        {uri && uri !== failed && connected ? (
          <Image key={uri} testID={`${ID}_image`} uri={uri} style={disc} onError={() => setFailed(uri)} />
        ) : (
          <View
            testID={`${ID}_placeholder`}
            style={{
              ...disc,
              borderWidth: s(3),
              borderColor: color,
              opacity: 0.7,
              alignItems: 'center',
              justifyContent: 'center',
            }}
          >
            <Icon icon={faStar} size={getFontSize('text-3xl')} color={colorShade(color, 95)} />
          </View>
        )}
        <Text testID={`${ID}_name`} numberOfLines={2} style={{ ...text, marginTop: s(NAME_GAP), fontWeight: 'bold' }}>
          {name?.replace(' ', '\n')}
        </Text>
        <Text testID={`${ID}_role`} numberOfLines={1} style={{ ...text, opacity: 0.5 }}>
          {(role ?? '') + (charname ?? '')}
        </Text>
      </View>
    </Pressable>
  )
}
