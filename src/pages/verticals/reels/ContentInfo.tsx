// Title, description and tags of an episode.

import { findTranslation } from '../../../base/app/items/itemNames'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import type { PlayerDescriptor } from '../../../base/schemas/descriptor/player'
import { useTagStyles } from '../../../elements/tiles/tags/styles'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { parseMeasures } from '../../../kit/styles/measures'
import { getEpisodeTags, getEpisodeTitle, getEpisodeTranslations } from '../../../services/verticals/episodes'
import type { Reel, ReelEpisode } from '../../../services/verticals/reel'
import { REELS_DESC_WHITE, REELS_WHITE } from '../../../services/verticals/reelsLook'

const MAX_TAGS = 5

type Props = {
  reel: Reel
  episode: ReelEpisode | undefined
  styling: PlayerDescriptor | undefined
}

/** The first tags in the given language. A "#" is added to those that lack one in the catalogue. */
export const hashtagsOf = (tags: readonly { l?: string; t?: string }[] | undefined, language: string): string[] =>
  (tags ?? []).flatMap(({ l, t }) => (l === language && t ? `#${t.replace(/^#/, '')}` : [])).slice(0, MAX_TAGS)

export function ContentInfo({ reel, episode, styling }: Props) {
  const language = useAppStore(state => state.selectedLanguage)
  const { show_title, show_subtext, title_color, subtext_color, subtext_bold } = parseMeasures(styling?.texts ?? {})
  const description = findTranslation(getEpisodeTranslations(reel, episode))
  const tags = hashtagsOf(getEpisodeTags(reel, episode), language)
  const tag = useTagStyles({ overrides: styling?.override?.tags })
  return (
    <View pointerEvents="none" style={{ width: s(268), alignItems: 'flex-start' }}>
      {show_title !== false && (
        <Text
          numberOfLines={2}
          testID="verticals_title_text_label"
          style={{ color: title_color || REELS_WHITE, fontSize: getFontSize('text-lg'), fontWeight: 700 }}
        >
          {getEpisodeTitle(reel, episode)}
        </Text>
      )}
      {show_subtext !== false && description && (
        <Text
          numberOfLines={3}
          testID="verticals_description_text_label"
          style={{
            marginTop: s(6),
            color: subtext_color || REELS_DESC_WHITE,
            fontSize: getFontSize('text-sm'),
            fontWeight: subtext_bold ? 'bold' : 'normal',
          }}
        >
          {description}
        </Text>
      )}
      {tags.length > 0 && (
        <View style={{ flexDirection: 'row', flexWrap: 'wrap', gap: s(6), marginTop: s(6) }}>
          {tags.map((text, index) => (
            <Text
              key={index}
              testID="verticals_tag_text_label"
              style={{
                maxWidth: '100%',
                paddingHorizontal: s(8),
                paddingVertical: s(3),
                borderRadius: tag.radius,
                backgroundColor: tag.background,
                color: tag.color,
                fontSize: getFontSize('text-sm'),
                fontWeight: 700,
              }}
            >
              {text}
            </Text>
          ))}
        </View>
      )}
    </View>
  )
}
