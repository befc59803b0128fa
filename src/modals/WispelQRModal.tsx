import { useEffect, useEffectEvent, useRef } from 'react'
import { getFontSize } from '../app/layout/fontSize'
import { s } from '../app/layout/sizes'
import { testID } from '../app/testId'
import { ModalButton } from '../components/buttons/ModalButton'
import { QrCode } from '../components/QrCode'
import { Text } from '../components/texts/Text'
import { useCompanionPairing } from '../diagnostics/service/trace/useCompanion'
import { View } from '../focus/primitives'
import { ON_PAGE_COLOR } from '../styles/pageColors'
import type { CustomModalProps } from './customModal'
import { DialogTexts } from './DialogLayer'
import { ModalText } from './ModalText'
import { getModalOuterPadding } from './modalSpacing'

/** A press that was meant for the page before doesn't close the dialog. */
const GUARD_MS = 2000

/** Pairs a second device with the service that takes bug reports. It closes by itself when that is done. */
export function WispelQRModal({ styling, onPressClose }: CustomModalProps) {
  const { state, pairUrl } = useCompanionPairing()
  const closesAt = useRef(0)
  const close = useEffectEvent(onPressClose)
  useEffect(() => {
    closesAt.current = performance.now() + GUARD_MS
  }, [])
  useEffect(() => {
    if (state === 'paired') close()
  }, [state])

  return (
    <View testID="modal_wispel_qr_view_container" style={{ margin: getModalOuterPadding(), gap: s(16) }}>
      <DialogTexts>
        <ModalText testID="modal_wispel_qr_title_text_label" styling={styling} size="text-2xl" centred>
          Bug Report
        </ModalText>
      </DialogTexts>
      <View
        testID="modal_wispel_qr_code_view"
        style={{
          alignSelf: 'center',
          alignItems: 'center',
          justifyContent: 'center',
          width: s(244),
          height: s(244),
          padding: s(12),
          borderRadius: s(6),
          backgroundColor: '#ffffff',
        }}
      >
        {pairUrl && <QrCode value={pairUrl} size={s(220)} color="#000000" />}
      </View>
      <Text
        style={{
          color: ON_PAGE_COLOR,
          fontSize: getFontSize('text-base'),
          textAlign: 'center',
          overflowWrap: 'anywhere',
        }}
      >{`${pairUrl ?? ''} `}</Text>
      <ModalButton
        styling={styling}
        labelKey="close"
        hasPreferredFocus
        focusOptions={{ focusKey: 'wispel-qr-close-button' }}
        onPress={() => performance.now() >= closesAt.current && onPressClose()}
        testID={testID('modal_wispel_qr', 'close', 'button')}
      />
    </View>
  )
}
