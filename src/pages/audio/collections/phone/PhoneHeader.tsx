// The upper part of a `PhoneCollection`: buttons, cover, name and description.
import type { ReactNode } from 'react'
import { getContentAreaWidth } from '../../../../base/app/layout/contentWidth'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { RemoteImageHeightWidth } from '../../../../kit/components/images/RemoteImageHeightWidth'
import { Text } from '../../../../kit/components/texts/Text'
import { View } from '../../../../kit/focus/primitives'
import { getImageStyles } from '../../../../kit/styles/elementStyles'
import { ON_PAGE_COLOR } from '../../../../kit/styles/pageColors'
import { PortraitTruncatedText } from '../../../details/portrait/texts/PortraitTruncatedText'
import type { DetailsStyling } from '../../../details/rows/rowProps'

/**
 * Test ids in this header start with this text, whichever page shows it.
 */
const ID = 'audiostandard_portra_text_fade_with_context'

type Props = {
  styling: DetailsStyling
  /** Without it, `buttons` aren't shown either. */
  backButton?: ReactNode
  /**
   * Shares a row with `backButton`, which stands at the left edge while these are pushed to the
   * right edge.
   */
  buttons?: ReactNode
  /**
   * The view around the image takes this width and height itself, so the room for the cover
   * doesn't depend on the image having loaded.
   */
  cover: { uri: string; width: number; height: number }
  title: string
  /**
   * Two by default; a longer title is cut off after the last permitted line.
   */
  titleLines?: number
  /**
   * An empty text removes the whole block, so no additional gap remains between the title and the
   * facts.
   */
  description: string
  /** Shown below the description. */
  facts: ReactNode
}

/**
 * Stacks its parts in a centred column whose `gap` separates just the children that are rendered.
 * That is why absent parts are left out completely instead of being rendered empty.
 */
export function PhoneHeader(props: Props) {
  const { styling, backButton, buttons, cover, title, titleLines = 2, description, facts } = props
  // The limits for the texts derive from the content area, not from the cover: with a width of
  // 400, title and description may be 368 wide, even if the cover is much narrower.
  const width = getContentAreaWidth()
  // Separates the address from the size, so that `box` can be spread into a style without bringing
  // `uri` along.
  const { uri, ...box } = cover
  return (
    <View testID={`${ID}_view_container`} style={{ width: '100%', alignItems: 'center', marginBottom: s(14) }}>
      <View
        testID={`${ID}_view_container_2`}
        style={{ width: width - s(25), alignItems: 'center', gap: s(8), marginTop: s(8) }}
      >
        {backButton && (
          <View
            testID={`${ID}_arrow_left_button_view_container`}
            style={{ width: '100%', flexDirection: 'row', justifyContent: 'space-between' }}
          >
            {backButton}
            <View testID={`${ID}_heart_button_view_container`} style={{ flexDirection: 'row', gap: s(10) }}>
              {buttons}
            </View>
          </View>
        )}
        <View testID={`${ID}_image_view_container`} style={{ alignItems: 'center', gap: s(12) }}>
          <View style={{ ...box, alignItems: 'center', justifyContent: 'center' }}>
            <RemoteImageHeightWidth
              uri={uri}
              desiredWidth={box.width}
              desiredHeight={box.height}
              style={{ borderRadius: getImageStyles().radius, marginVertical: 0 }}
            />
          </View>
          <Text
            testID={`${ID}_name_text_label`}
            numberOfLines={titleLines}
            style={{
              maxWidth: 0.92 * width,
              color: styling.texts?.title_color || ON_PAGE_COLOR,
              fontSize: getFontSize('text-xl'),
              fontWeight: styling.texts?.title_bold ? 'bold' : 'normal',
              textAlign: 'center',
            }}
          >
            {title}
          </Text>
        </View>
        {description !== '' && (
          <View style={{ maxWidth: 0.92 * width }}>
            <PortraitTruncatedText text={description} title={title} styling={styling} textAlign="center" />
          </View>
        )}
        {facts}
      </View>
    </View>
  )
}
