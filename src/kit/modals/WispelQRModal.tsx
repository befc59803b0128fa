import { useEffect, useEffectEvent, useRef } from 'react'
import { awakeTimeMs } from '../../base/app/clocks/deviceClock'
import { getFontSize } from '../../base/app/layout/fontSize'
import { s } from '../../base/app/layout/sizes'
import { testID } from '../../base/app/testId'
import { useCompanionPairing } from '../../services/diagnostics/trace/useCompanion'
import { ModalButton } from '../components/buttons/ModalButton'
import { QrCode } from '../components/QrCode'
import { Text } from '../components/texts/Text'
import { View } from '../focus/primitives'
import { ON_PAGE_COLOR } from '../styles/pageColors'
import { DialogTexts } from './DialogLayer'
import { ModalText } from './ModalText'
import type { RegisteredModalProps } from './registeredModal'
import { getModalOuterPadding } from './spacing'

/** The close button ignores presses for this time after it has appeared. */
const GUARD_MS = 2000

/** Shows a QR code that pairs a second device for bug reports. */
export function WispelQRModal({ styling, onPressClose }: RegisteredModalProps) {
  const { state, pairUrl } = useCompanionPairing()
  const ignoresPressesUntil = useRef(0)
  const close = useEffectEvent(onPressClose)
  useEffect(() => {
    ignoresPressesUntil.current = awakeTimeMs() + GUARD_MS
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
        onPress={() => awakeTimeMs() >= ignoresPressesUntil.current && onPressClose()}
        testID={testID('modal_wispel_qr', 'close', 'button')}
      />
    </View>
  )
}
