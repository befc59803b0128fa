// The first three lines of a text, with a sheet for the full text.
import { useState } from 'react'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { getTranslation } from '../../../../base/app/texts/texts'
import { buttonLook } from '../../../../kit/components/buttons/buttonLook'
import { Text } from '../../../../kit/components/texts/Text'
import { FocusPressable } from '../../../../kit/focus/FocusPressable'
import { View } from '../../../../kit/focus/primitives'
import type { DetailsStyling } from '../../rows/rowProps'
import { hasMoreLines, useTruncation } from '../../rows/texts/useTruncation'
import { FullTextSheet } from './FullTextSheet'

type Props = { text: string; title?: string; styling: DetailsStyling; textAlign?: 'center' }

const LINES = 3

export function PortraitTruncatedText({ text, title, styling, textAlign }: Props) {
  // Removes the blank lines between paragraphs, because only three lines are visible.
  const excerpt = text.replace(/\n\s*\n/g, '\n')
  const { ref, isCut } = useTruncation(excerpt, LINES, hasMoreLines)
  const [isOpen, setOpen] = useState(false)
  const hasMore = isCut && text !== ''
  const more = buttonLook(styling, 'button_2nd')
  return (
    <>
      <FocusPressable
        testID="helpers_portrait_description_row_view_container"
        focusable={hasMore}
        style={{ marginBottom: s(10) }}
        onPress={hasMore ? () => setOpen(true) : undefined}
      >
        <Text
          ref={ref}
          testID="helpers_portrait_description_row_text_label"
          className="text-balanced"
          numberOfLines={LINES}
          style={{ color: styling.texts?.subtext_color, fontSize: getFontSize('text-lg'), textAlign }}
        >
          {excerpt}
        </Text>
        {hasMore && (
          <View
            style={[more.box, { alignSelf: 'center', marginTop: s(4), paddingVertical: s(3), paddingHorizontal: s(8) }]}
          >
            <Text
              style={{
                color: more.color,
                fontSize: getFontSize('text-sm'),
                fontWeight: 'bold',
                textTransform: 'uppercase',
              }}
            >
              {getTranslation('more')}
            </Text>
          </View>
        )}
      </FocusPressable>
      {isOpen && <FullTextSheet title={title} text={text} styling={styling} onClose={() => setOpen(false)} />}
    </>
  )
}
