import { useMemo, useState } from 'react'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { ScreenNames as S } from '../../../../base/app/routes/screenNames'
import { useAppStore } from '../../../../base/app/stores/appStore'
import { getTranslation } from '../../../../base/app/texts/texts'
import { Text } from '../../../../kit/components/texts/Text'
import { FocusPressable } from '../../../../kit/focus/FocusPressable'
import { View } from '../../../../kit/focus/primitives'
import { continueWatchingEpisode } from '../../../../services/content/playback/continueWatching'
import { type DetailsRowProps, isMediaPage, isProgramPage } from '../../rows/rowProps'
import { titleFacts } from '../../rows/texts/titleFacts'
import { hasMoreLines, useTruncation } from '../../rows/texts/useTruncation'

const LINES = 9
const ID = 'helpers_portrait_description_row'

/** A description that expands in place. */
export function DescriptionRowSleek({ item, type, styling }: DetailsRowProps) {
  const language = useAppStore(state => state.selectedLanguage)
  const seasonIndex = useMemo(() => (type === S.Seasons ? continueWatchingEpisode(item).seasonIndex : 0), [item, type])
  const hasText = isProgramPage(type) || (isMediaPage(type) && type !== S.Podcast_Episode)
  const text = hasText ? titleFacts({ item, type, seasonIndex }, { language }).description : ''
  const { ref, isCut } = useTruncation(text, LINES, hasMoreLines)
  const [isExpanded, setExpanded] = useState(false)
  const { subtext_color: color, subtext_bold: isBold } = styling.texts ?? {}
  return (
    <View testID={`${ID}_view_container`}>
      <Text
        ref={ref}
        testID={`${ID}_text_label`}
        className="text-balanced"
        numberOfLines={isExpanded ? undefined : LINES}
        style={{ color, fontSize: getFontSize('text-base') }}
      >
        {text}
      </Text>
      {isCut && (
        <FocusPressable style={{ alignSelf: 'flex-end' }} onPress={() => setExpanded(!isExpanded)}>
          <Text
            testID={`${ID}_text_label`}
            style={{ color, fontSize: getFontSize('text-lg'), fontWeight: isBold ? 'bold' : 'normal' }}
          >
            {getTranslation(isExpanded ? 'read_less' : 'read_more')}
          </Text>
        </FocusPressable>
      )}
    </View>
  )
}
