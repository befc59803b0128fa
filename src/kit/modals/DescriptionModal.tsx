/*
 * Lays out a title and a long description in a scrolling area, with one control that closes the
 * dialog. The platform decides whether that is an icon in the corner or a button below the text,
 * and both call `onPressClose`. The texts sit in `DialogTexts`, which lets a surrounding
 * `DialogLayer` use them as its label. The component keeps no open state of its own, so its parent
 * has to remove it.
 */
import { isTablet, isWeb } from '../../base/app/device/platform'
import { useSafeAreaInsets } from '../../base/app/layout/insets'
import { getRealHeight, s } from '../../base/app/layout/sizes'
import { separateParagraphs } from '../../base/app/texts/separateParagraphs'
import { ModalButton } from '../components/buttons/ModalButton'
import { View } from '../focus/primitives'
import { ScrollView } from '../focus/scrolling/ScrollView'
import { fadedBottom } from '../styles/fadedEnds'
import type { ModalStyle } from '../styles/globalStyles'
import { DialogTexts } from './DialogLayer'
import { ModalCloseButton } from './ModalCloseButton'
import { ModalText } from './ModalText'
import { useScrollByArrows } from './useScrollByArrows'

export type DescriptionModalProps = {
  styling: ModalStyle
  onPressClose: () => void
  data: { title?: string; description?: string }
}

/** A dialog with a long text. */
export function DescriptionModal({ styling, onPressClose, data }: DescriptionModalProps) {
  const insets = useSafeAreaInsets()
  const text = useScrollByArrows()
  // Exactly one of the two closing controls is rendered, which is why they can share a test ID.
  // The icon is positioned absolutely and takes up no room, so the title gets a right margin to
  // keep clear of it.
  const hasCloseIcon = isWeb() || isTablet()
  // The margins of the box aren't part of its maximum height, so they have to fit into the `s(60)`
  // that is subtracted. They take `s(12)` at the top and again at the bottom.
  const maxHeight = getRealHeight('screen') - insets.top - insets.bottom - s(60)
  return (
    <View testID="modal_description_outer_view_container" style={{ margin: s(12), maxHeight }}>
      {hasCloseIcon && <ModalCloseButton styling={styling} onPress={onPressClose} />}
      <ScrollView
        ref={text}
        testID="modal_description_scroll_view_container"
        style={fadedBottom()}
        contentContainerStyle={{ gap: s(20), paddingTop: s(8), paddingBottom: s(20) }}
      >
        <DialogTexts>
          <ModalText
            testID="modal_description_title_label"
            styling={styling}
            size={isTablet() ? 'text-xl' : 'text-2xl'}
            centred={false}
            style={{ marginRight: hasCloseIcon ? s(32) : 0 }}
          >
            {data.title}
          </ModalText>
          <ModalText testID="modal_description_body_label" styling={styling} size="text-base" centred={false}>
            {separateParagraphs(data.description)}
          </ModalText>
        </DialogTexts>
      </ScrollView>
      {!hasCloseIcon && (
        <View
          testID="modal_description_footer_view_container"
          style={{ alignSelf: 'center', minWidth: '40%', marginTop: s(8) }}
        >
          <ModalButton
            styling={styling}
            labelKey="back"
            focusOptions={{ focusKey: 'modal-back' }}
            onPress={onPressClose}
            testID="modal_description_back_button"
          />
        </View>
      )}
    </View>
  )
}
