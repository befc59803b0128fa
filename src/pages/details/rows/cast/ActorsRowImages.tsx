import { getContentLeftOffset } from '../../../../base/app/layout/contentInsets'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { memo } from '../../../../base/app/layout/layoutMemo'
import { s } from '../../../../base/app/layout/sizes'
import { getTranslation } from '../../../../base/app/texts/texts'
import { buttonLook } from '../../../../kit/components/buttons/buttonLook'
import { Text } from '../../../../kit/components/texts/Text'
import { ItemSizeEvaluator } from '../../../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../../../kit/focus/primitives'
import type { CastEntry } from '../../../../services/details/contributorScreens'
import { type DetailsRowProps, isProgramPage } from '../rowProps'
import { ACTOR_TILE_SIZE, ActorTile } from './ActorTile'
import { detailsActors } from './credits'

type Props = DetailsRowProps & {
  /** Not called for the cast of a programme. */
  onSelectActor?: (entry: CastEntry) => void
  /** Aligns the row with the page's content, beside the menu. */
  menuPadding?: boolean
  rowMarginTop?: number
}

/** The cast of a title as a row of photos. */
export const ActorsRowImages = memo(function ActorsRowImages(props: Props) {
  const { type, styling, onSelectActor, menuPadding = true, rowMarginTop = s(40) } = props
  const people = detailsActors(props)
  if (people.length === 0) return null
  const isProgram = isProgramPage(type)
  const inset = menuPadding ? getContentLeftOffset(type) : 0
  return (
    <View
      testID={`actors_list_landscape_${type}_container`}
      style={{ minHeight: s(170), marginTop: isProgram ? s(30) : rowMarginTop, marginBottom: s(10) }}
    >
      <Text
        testID="actors_list_landscape_title"
        style={{
          marginLeft: inset,
          marginBottom: s(8),
          color: buttonLook(styling).color,
          fontSize: getFontSize('text-lg'),
        }}
      >
        {getTranslation('cast_and_crew')}
      </Text>
      <ItemSizeEvaluator
        horizontal
        aria-label={getTranslation('cast_and_crew')}
        testID={`actors_list_landscape_${type}_inner`}
        data={people}
        keyExtractor={({ name }, index) => `${index}-${name}`}
        renderItem={({ item, index }) => (
          <ActorTile entry={item} index={index} onPress={isProgram ? undefined : onSelectActor} />
        )}
        itemSize={s(ACTOR_TILE_SIZE)}
        itemHeight={s(ACTOR_TILE_SIZE)}
        itemSeperatorSize={s(10)}
        drawDistance={2 * s(isProgram ? 100 : ACTOR_TILE_SIZE)}
        contentContainerStyle={{ paddingLeft: inset, paddingRight: s(48) }}
        viewportOffset={inset}
        nextFocusLeft="side-menu"
        trapFocusRight
      />
    </View>
  )
})
