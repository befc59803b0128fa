// A text that is truncated to some lines, and opens in full on a press.
import { useState } from 'react'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { a11yProps } from '../../../../base/app/testId'
import { getTranslation } from '../../../../base/app/texts/texts'
import { buttonLook } from '../../../../kit/components/buttons/buttonLook'
import { Pressable } from '../../../../kit/components/Pressable'
import { Text } from '../../../../kit/components/texts/Text'
import type { NextFocusProps } from '../../../../kit/focus/containers'
import { type Style, View } from '../../../../kit/focus/primitives'
import { Modal } from '../../../../kit/modals/Modal'
import { useFocusStyles } from '../../../../kit/styles/focusStyles'
import { getGlobalStyles } from '../../../../kit/styles/globalStyles'
import { type DetailsStyling, type DetailsSubject, titleColor } from '../rowProps'
import { MoreInfoOverlay } from './MoreInfoOverlay'
import { useTruncation } from './useTruncation'

export type TruncatedTextProps = NextFocusProps & {
  text: string
  /** Title of the dialog with the full text. */
  title?: string
  styling: DetailsStyling
  numberOfLines?: number
  /** Null stands for the parent's width. */
  width?: number | null
  focusKey?: string
  moreButtonPosition?: 'floating' | 'bottom'
  /** If set, the full text opens in an overlay with more information about this item, instead of a dialog. */
  moreInfoData?: DetailsSubject
  pressableStyle?: Style
}

// In design units. Padding and focus frame extend beyond the text's column.
const FRAME = 2
const PADDING = 6
/** Leaves room for a label beside the last line. */
const TEXT_WIDTH = '92%'

export function TruncatedText(props: TruncatedTextProps) {
  const { text, title, styling, numberOfLines = 7, width, moreInfoData, ...others } = props
  const { moreButtonPosition = 'floating', pressableStyle, ...focus } = others
  const { ref, isCut } = useTruncation(text, numberOfLines)
  const [isOpen, setOpen] = useState(false)
  const focusColor = useFocusStyles({ elementType: 'Buttons' }).focus.backgroundColor
  if (!text) return null

  const isFloating = moreButtonPosition === 'floating'
  const fontSize = getFontSize('text-base')
  const block: Style = [
    {
      padding: s(PADDING),
      marginHorizontal: -s(PADDING + FRAME),
      borderRadius: s(8),
      borderWidth: s(FRAME),
      borderColor: 'transparent',
    },
    pressableStyle,
  ]
  const content = (
    <View>
      <Text
        ref={ref}
        testID="helpers_landscape_description_text_label"
        className="text-balanced"
        numberOfLines={numberOfLines}
        style={{
          width: isFloating ? TEXT_WIDTH : undefined,
          color: titleColor(styling),
          fontSize,
          lineHeight: fontSize * 1.35,
        }}
      >
        {text}
      </Text>
      {isCut && <MoreLabel styling={styling} isFloating={isFloating} />}
    </View>
  )
  return (
    <View
      testID="helpers_landscape_description_view_container"
      style={{ width: width === null ? undefined : width || s(430), maxWidth: '100%' }}
    >
      {isCut ? (
        <Pressable
          {...a11yProps(['truncated_text', 'expand', 'button'], 'more')}
          focusOptions={{
            focusKey: 'description-row',
            nextFocusUp: 'top-menu',
            animator: { type: 'border', borderWidth: s(FRAME), borderColor: focusColor || titleColor(styling) },
            ...focus,
          }}
          style={block}
          onPress={() => setOpen(true)}
        >
          {content}
        </Pressable>
      ) : (
        <View style={block}>{content}</View>
      )}
      {isOpen && moreInfoData && <MoreInfoOverlay {...moreInfoData} styling={styling} onClose={() => setOpen(false)} />}
      {isOpen && !moreInfoData && (
        <Modal
          type="description"
          testID="description_modal_element"
          styling={getGlobalStyles().getModal(styling.components?.modal?._id)}
          data={{ title, description: text }}
          setShowModal={setOpen}
        />
      )}
    </View>
  )
}

function MoreLabel({ styling, isFloating }: { styling: DetailsStyling; isFloating: boolean }) {
  const { box, color } = buttonLook(styling, 'button_2nd')
  return (
    <View
      style={[
        box,
        { borderRadius: box.borderRadius || s(8), paddingHorizontal: s(4), paddingVertical: s(2.5) },
        isFloating
          ? { position: 'absolute', left: TEXT_WIDTH, bottom: -s(2) }
          : { alignSelf: 'flex-start', marginTop: s(4) },
      ]}
    >
      <Text style={{ color, fontSize: getFontSize('text-xxs'), fontWeight: 'bold', textTransform: 'uppercase' }}>
        {getTranslation('more')}
      </Text>
    </View>
  )
}
