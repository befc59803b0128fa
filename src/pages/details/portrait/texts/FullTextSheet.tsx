import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { a11yProps, testID } from '../../../../base/app/testId'
import { separateParagraphs } from '../../../../base/app/texts/separateParagraphs'
import { ButtonFrame } from '../../../../kit/components/buttons/ButtonFrame'
import { buttonLook } from '../../../../kit/components/buttons/buttonLook'
import { xmark } from '../../../../kit/components/icons/glyphs'
import { Icon } from '../../../../kit/components/icons/Icon'
import { Text } from '../../../../kit/components/texts/Text'
import { View } from '../../../../kit/focus/primitives'
import { BottomSheet } from '../../../../kit/modals/BottomSheet'
import { DialogTexts } from '../../../../kit/modals/DialogLayer'
import { getGlobalStyles } from '../../../../kit/styles/globalStyles'
import type { DetailsStyling } from '../../rows/rowProps'

type Props = { title: string | undefined; text: string; styling: DetailsStyling; onClose: () => void }

const ID = 'truncatedtext_modal'

export function FullTextSheet({ title, text, styling, onClose }: Props) {
  const modal = getGlobalStyles().getModal(styling.components?.modal?._id)
  const textStyle = { color: modal.title_color, fontWeight: modal.title_bold ? 'bold' : 'normal' } as const
  const closeButton = {
    position: 'absolute',
    top: s(12),
    right: s(16),
    width: s(32),
    height: s(32),
    borderRadius: s(16),
  } as const
  return (
    <BottomSheet
      dismissible
      heightShare={0.8}
      hasHandle={false}
      onClose={onClose}
      backgroundColor={modal.background_color}
    >
      <DialogTexts testID="modal_view_container" style={{ paddingHorizontal: s(16) }}>
        <Text
          testID={testID(ID, 'title', 'label')}
          numberOfLines={1}
          style={{
            ...textStyle,
            fontSize: getFontSize('text-2xl'),
            marginTop: s(16),
            marginRight: s(48),
            marginBottom: s(20),
          }}
        >
          {title}
        </Text>
        <Text
          testID={testID(ID, 'body', 'label')}
          style={{ ...textStyle, fontSize: getFontSize('text-lg'), marginBottom: s(25) }}
        >
          {separateParagraphs(text)}
        </Text>
      </DialogTexts>
      {/* The close button stays in its corner while the text scrolls. */}
      <View style={{ position: 'sticky', order: -1, top: 0, zIndex: 1 }}>
        <ButtonFrame
          {...a11yProps([ID, 'close', 'button'], 'close')}
          style={[buttonLook(modal).box, closeButton]}
          onPress={onClose}
        >
          <Icon icon={xmark} color={modal.title_color} size={getFontSize('text-base')} />
        </ButtonFrame>
      </View>
    </BottomSheet>
  )
}
