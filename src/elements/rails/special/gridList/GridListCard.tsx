// A compact card with two buttons: one for the item, one for its options.
import { faEllipsisVertical } from '@fortawesome/free-solid-svg-icons/faEllipsisVertical'
import { getSubItemAdapter } from '../../../../base/app/items/contentAdapters'
import { getCorrectStoragePrefix } from '../../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { useAppStore } from '../../../../base/app/stores/appStore'
import { a11yProps } from '../../../../base/app/testId'
import type { RailDescriptor } from '../../../../base/schemas/descriptor/rail'
import { isSubItemData } from '../../../../base/schemas/subItem'
import { Icon } from '../../../../kit/components/icons/Icon'
import { TileImage } from '../../../../kit/components/images/TileImage'
import { type FirstFocusToken, Pressable } from '../../../../kit/components/Pressable'
import { View } from '../../../../kit/focus/primitives'
import { useRailStyles } from '../../../../kit/styles/elementStyles'
import { tileFocusStyle } from '../../../../kit/styles/focusStyles'
import { isMissingImage } from '../../../../kit/styles/mediaAssetImage'
import { mutedOnPageColor, ON_PAGE_COLOR, pageColors } from '../../../../kit/styles/pageColors'
import type { ListedItem } from '../../../../services/content/catalogue/contentLists'
import type { TileItem } from '../../../tiles/props'
import { buildGenreLine } from '../../../tiles/texts/genreLine'
import { renderText } from '../../../tiles/texts/TileBelowText'
import { type CardButton, type CardSlot, cardFocusOptions, makeGridListGeometry } from './gridListLayout'

type Props = {
  item: ListedItem
  styling: RailDescriptor
  width: number
  slot: CardSlot
  rowLengths: readonly number[]
  hasPreferredFocus?: FirstFocusToken
  onFocus: () => void
  onPress: () => void
  onKebabPress: () => void
}

export function GridListCard(props: Props) {
  const { item, styling, width, slot, rowLengths, onFocus } = props
  const { cardHeight: height, imageInset, imageTextGap, kebabWidth } = makeGridListGeometry()
  const { focusStyles, imageStyles, pressableStyles, imageBorderRadius } = useRailStyles({
    styling,
    elementType: 'Rails',
  })
  const { images, _contentType: contentType } = item as TileItem
  const side = height - 2 * imageInset
  const imageUrl = [images?.square, images?.tile].find(url => !isMissingImage(url))
  const uri = imageUrl
    ? getCorrectStoragePrefix({ imageUrl, width: side, height: side, contentType, aspectRatio: '1:1' })
    : ''

  const box = { ...pressableStyles, height, alignItems: 'center', backgroundColor: 'transparent' } as const
  const buttonProps = (name: CardButton) => ({
    ...a11yProps(
      ['grid_list', name, item._id || `${slot.row}-${slot.column}`],
      name === 'kebab' ? 'options' : undefined,
    ),
    focusOptions: cardFocusOptions(name, slot, rowLengths),
    animatorOptions: tileFocusStyle(focusStyles, width),
    isFirstRow: slot.row === 0,
    isLastRow: slot.row === rowLengths.length - 1,
    onFocus,
  })
  const { borderRadius, borderWidth } = pressableStyles
  return (
    <View
      style={{
        ...pageColors(imageStyles.background),
        width,
        height,
        flexDirection: 'row',
        borderRadius,
        backgroundColor: imageStyles.background,
      }}
    >
      <Pressable
        {...buttonProps('card')}
        hasPreferredFocus={props.hasPreferredFocus}
        style={{
          ...box,
          width: width - kebabWidth,
          flexDirection: 'row',
          gap: imageTextGap,
          paddingHorizontal: Math.max(imageInset - borderWidth, 0),
        }}
        onPress={props.onPress}
      >
        <TileImage
          uri={uri}
          width={side}
          height={side}
          borderRadius={imageBorderRadius}
          testID="grid_list_card_image_element"
        />
        <CardTexts item={item} texts={styling.texts} />
      </Pressable>
      <Pressable
        {...buttonProps('kebab')}
        style={{ ...box, width: kebabWidth, justifyContent: 'center' }}
        onPress={props.onKebabPress}
      >
        <Icon icon={faEllipsisVertical} color={subtitleColor(styling.texts)} size={getFontSize('text-lg')} />
      </Pressable>
    </View>
  )
}

const subtitleColor = (texts: RailDescriptor['texts']) => texts?.subtext_color || mutedOnPageColor('#a1a1a1')

function CardTexts({ item, texts }: { item: ListedItem; texts: RailDescriptor['texts'] }) {
  const language = useAppStore(state => state.selectedLanguage)
  const { genres, provider } = item as TileItem
  const isChild = isSubItemData(item)
  const subtitle = isChild ? getSubItemAdapter(item._contentType).getSubtitle(item) : buildGenreLine(genres, language)
  const title = { color: texts?.title_color || ON_PAGE_COLOR, fontSize: getFontSize('text-base') }
  const small = { color: subtitleColor(texts), fontSize: getFontSize('text-sm'), marginTop: s(2) }
  return (
    <View style={{ flex: 1 }}>
      {texts?.show_title !== false && renderText(item.name, title)}
      {texts?.show_subtext !== false && renderText(subtitle, small)}
      {texts?.show_subsubtext === true &&
        !isChild &&
        renderText(provider?.name, { ...small, color: texts.subsubtext_color || small.color })}
    </View>
  )
}
