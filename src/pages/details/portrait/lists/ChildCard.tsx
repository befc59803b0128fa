// An episode or a lesson as a card in the list of a portrait page.

import { formatMinutes } from '../../../../base/app/items/duration'
import { displayItemNumber, shouldShowItemNumbers } from '../../../../base/app/items/itemNumbers'
import { getCorrectStoragePrefix } from '../../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { memo } from '../../../../base/app/layout/layoutMemo'
import { s } from '../../../../base/app/layout/sizes'
import { useAppStore } from '../../../../base/app/stores/appStore'
import { useProfileStore } from '../../../../base/app/stores/profileStore'
import { testID } from '../../../../base/app/testId'
import { findByLanguage } from '../../../../base/app/texts/findByLanguage'
import { DownloadButton, useIsDownloadButtonVisible } from '../../../../elements/downloads/DownloadButton'
import { buttonLook } from '../../../../kit/components/buttons/buttonLook'
import { Image } from '../../../../kit/components/images/Image'
import { Pressable } from '../../../../kit/components/Pressable'
import { Text } from '../../../../kit/components/texts/Text'
import { View } from '../../../../kit/focus/primitives'
import { adjustBorderRadiusBySize, getImageStyles, getProgressStyles } from '../../../../kit/styles/elementStyles'
import { useFocusStyles } from '../../../../kit/styles/focusStyles'
import { pageColors } from '../../../../kit/styles/pageColors'
import type { DetailsItem, Episode } from '../../../../services/details/detailsItem'
import { useIsOfflineAndNotCached } from '../../../../services/downloads/cachedItems'
import { getChildProgress } from '../../../../services/profiles/lists/watchings'
import { type DetailsStyling, titleColor } from '../../rows/rowProps'

/** Heights and gaps are in design units. */
export const CHILD_CARD_STYLES = {
  episode: {
    type: 'Series',
    height: 129,
    gap: 20,
    imageHeight: 79,
    button: 'button',
    title: 'text-lg',
    length: 'text-sm',
  },
  lesson: {
    type: 'Courses',
    height: 113,
    gap: 10,
    imageHeight: 63,
    button: 'button_4th',
    title: 'text-base',
    length: 'text-base',
  },
} as const

export type EpisodeOrLesson = Pick<Episode, '_id' | 'name' | 'number' | 'duration' | 'images' | 'translations'>

export type ChildCardProps = {
  kind: keyof typeof CHILD_CARD_STYLES
  item: EpisodeOrLesson
  index: number
  /** The series or the course. */
  parent: DetailsItem
  styling: DetailsStyling
  variant?: 'miracle'
  onPress: (index: number) => void
}

export const ChildCard = memo(function ChildCard({
  kind,
  item,
  index,
  parent,
  styling,
  variant,
  onPress,
}: ChildCardProps) {
  const card = CHILD_CARD_STYLES[kind]
  const language = useAppStore(state => state.selectedLanguage)
  const isUnavailable = useIsOfflineAndNotCached(item._id)
  const download = { styling, mediaCollection: parent, mediaAsset: item }
  const hasDownload = useIsDownloadButtonVisible(download) || kind === 'lesson'
  const { box } = buttonLook(styling, 'button_4th')
  const { borderWidth = 0 } = box
  const { color } = buttonLook(styling, card.button)
  const id = (role: string) => testID(kind, 'item', 'portrait', role, item._id || index)
  const number = shouldShowItemNumbers(card.type) ? `${displayItemNumber(item.number, index)}. ` : ''
  const length = formatMinutes(item.duration ?? '')
  const borderRadius =
    kind === 'lesson'
      ? s(getImageStyles().radius) / 2
      : adjustBorderRadiusBySize({ borderRadius: box.borderRadius ?? 0, gap: borderWidth + s(5) })
  return (
    <View style={[pageColors(box.backgroundColor), { marginBottom: s(card.gap), opacity: isUnavailable ? 0.5 : 1 }]}>
      <Pressable
        testID={id('button')}
        animatorOptions={useFocusStyles({ elementType: 'Rails' })}
        disabled={isUnavailable}
        style={[box, { height: s(card.height) }]}
        onPress={() => onPress(index)}
      >
        <View style={{ flexDirection: 'row', gap: s(5), margin: s(5) }}>
          <Thumbnail kind={kind} item={item} parent={parent} borderRadius={borderRadius} />
          <View style={{ flex: 1, justifyContent: 'center', marginLeft: s(3), marginRight: hasDownload ? s(50) : 0 }}>
            <Text
              testID={id('title')}
              numberOfLines={2}
              style={{ color, fontSize: getFontSize(card.title), fontWeight: kind === 'episode' ? 'bold' : 'normal' }}
            >
              {number + (item.name ?? '')}
            </Text>
            {length && (
              <Text testID={id('duration')} numberOfLines={1} style={{ color, fontSize: getFontSize(card.length) }}>
                {length}
              </Text>
            )}
          </View>
        </View>
        <Text
          testID={id('translation')}
          numberOfLines={2}
          style={{
            marginLeft: s(variant === 'miracle' ? 5 : 10),
            marginRight: s(10),
            color: titleColor(styling),
            fontSize: getFontSize('text-sm'),
          }}
        >
          {findByLanguage(item.translations, language)?.t}
        </Text>
      </Pressable>
      <View style={{ position: 'absolute', top: borderWidth - s(2), right: borderWidth + s(2) }}>
        <DownloadButton {...download} backgroundColor="transparent" />
      </View>
    </View>
  )
})

function Thumbnail({
  kind,
  item,
  parent,
  borderRadius,
}: Pick<ChildCardProps, 'kind' | 'item' | 'parent'> & { borderRadius: number }) {
  const { type, imageHeight } = CHILD_CARD_STYLES[kind]
  const percent = useProfileStore(() =>
    Math.max(0, getChildProgress({ _id: parent._id, _contentType: type }, item._id)),
  )
  const size = { width: (s(imageHeight) * 16) / 9, height: s(imageHeight) }
  const imageUrl = item.images?.widescreen
  const { base, progress } = getProgressStyles()
  const bar = { height: s(3), borderRadius: s(125) }
  return (
    <View style={size}>
      <Image
        loading="lazy"
        uri={imageUrl && getCorrectStoragePrefix({ imageUrl, contentType: type, ...size })}
        style={{ ...size, borderRadius }}
      />
      {percent > 0 && (
        <View
          role="progressbar"
          aria-label={`${Math.round(percent)} %`}
          aria-valuenow={Math.round(percent)}
          style={{ ...bar, position: 'absolute', left: s(5), right: s(5), bottom: s(5), backgroundColor: base }}
        >
          <View style={{ ...bar, width: `${percent}%`, backgroundColor: progress }} />
        </View>
      )}
    </View>
  )
}
