// The operator's image and text, with the way to the shop: a link, or a QR code on televisions.

import { faArrowsRotate } from '@fortawesome/free-solid-svg-icons/faArrowsRotate'
import { useState } from 'react'
import { isPhone, isTV } from '../../../base/app/device/platform'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { getLandscapeModeWidth, getRealHeight, getRealWidth, s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { a11yProps } from '../../../base/app/testId'
import { findByLanguage } from '../../../base/app/texts/findByLanguage'
import { openExternally } from '../../../base/host/window/openAddress'
import { ButtonFrame } from '../../../kit/components/buttons/ButtonFrame'
import { buttonLook } from '../../../kit/components/buttons/buttonLook'
import { xmark } from '../../../kit/components/icons/glyphs'
import { Icon } from '../../../kit/components/icons/Icon'
import { Image } from '../../../kit/components/images/Image'
import { QrCode } from '../../../kit/components/QrCode'
import { Text } from '../../../kit/components/texts/Text'
import { FocusGroup } from '../../../kit/focus/FocusGroup'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { DialogTexts } from '../../../kit/modals/DialogLayer'
import type { ModalStyle } from '../../../kit/styles/globalStyles'
import { refreshAccountAndCatalogue } from '../../../services/account/startRoute'
import { shopAddress } from './shopAddress'
import { UpsellButton } from './UpsellButton'

type Props = { styling: ModalStyle; orientation: 'portrait' | 'landscape'; onClose: () => void }

function cardSize(isLandscape: boolean) {
  if (isTV()) return { width: 0.7 * getRealWidth(), height: 0.7 * getRealHeight() }
  const upright = isPhone() && !isLandscape
  const width = upright ? 0.9 * getRealWidth() : isPhone() ? 0.7 * getLandscapeModeWidth() : 0.5 * getRealWidth()
  return { width, height: (width / 16) * (upright ? 11 : 9) }
}

export function UpsellCard({ styling, orientation, onClose }: Props) {
  const offer = useAppStore(state => state.product?.upsell)
  const selected = useAppStore(state => state.selectedLanguage)
  const address = useAppStore(shopAddress)
  // Whether the button refreshes the account instead of opening the shop: on televisions, without a shop address, and
  // after a visit to the shop.
  const [offersRefresh, setOffersRefresh] = useState(isTV() || !address)
  const isLandscape = orientation === 'landscape'
  const { width, height } = cardSize(isLandscape)
  const hasCross = !isTV() && !isPhone()
  const text = { color: buttonLook(styling).color, textAlign: isTV() ? 'left' : 'center' } as const
  const frame = !isPhone() && {
    borderColor: styling.border_color,
    borderWidth: styling.border_width,
    borderRadius: s(styling.border_radius ?? 0),
  }

  function onPress(): void {
    if (offersRefresh) refreshAccountAndCatalogue()
    else if (address) openExternally(address)
    setOffersRefresh(true)
  }

  return (
    <View testID="upsell_main_view_container" style={[card, frame, { width, minHeight: height }]}>
      {offer?.image && (
        <>
          <Image uri={getCorrectStoragePrefix({ imageUrl: offer.image, width })} style={backgroundImage} />
          <View style={[StyleSheet.absoluteFill, { backgroundColor: 'rgba(0, 0, 0, 0.72)' }]} />
        </>
      )}
      <View testID="upsell_content_view_container" style={{ flex: 2, padding: s(isTV() ? 40 : 20) }}>
        <DialogTexts>
          <Text
            testID="upsell_title_text_label"
            numberOfLines={1}
            style={[text, { fontSize: getFontSize('text-3xl'), fontWeight: 'bold' }]}
          >
            {findByLanguage(offer?.title, selected)?.title}
          </Text>
          <Text
            testID="upsell_description_text_label"
            numberOfLines={4}
            style={[text, { fontSize: getFontSize('text-lg'), marginTop: s(5) }]}
          >
            {findByLanguage(offer?.descriptions, selected)?.description}
          </Text>
        </DialogTexts>
        <FocusGroup style={[buttons, { gap: s(10), marginTop: s(isTV() ? 30 : 20) }, hasCross && centred]}>
          <UpsellButton
            labelKey={offersRefresh ? 'refresh' : 'information'}
            icon={offersRefresh ? faArrowsRotate : undefined}
            forceActiveColor={!isTV()}
            isLandscape={isLandscape}
            hasPreferredFocus
            focusOptions={{ guarded: true }}
            onPress={onPress}
          />
          {!hasCross && <UpsellButton labelKey="back" isLandscape={isLandscape} onPress={onClose} />}
        </FocusGroup>
      </View>
      {isTV() && address && (
        <View testID="upsell_qr_view_container" style={{ flex: 1, alignItems: 'flex-end', marginRight: s(40) }}>
          <QrCode value={address} size={s(150)} color="#ffffff" />
        </View>
      )}
      {hasCross && (
        <ButtonFrame
          {...a11yProps(['upsell', 'close', 'button'], 'close')}
          onPress={onClose}
          style={{ position: 'absolute', top: s(6), right: s(6), width: s(32), height: s(32), borderRadius: s(16) }}
        >
          <Icon icon={xmark} size={getFontSize('text-lg')} color={styling.title_color} />
        </ButtonFrame>
      )}
    </View>
  )
}

const card = {
  flexDirection: 'row',
  alignItems: 'center',
  maxWidth: '94vw',
  overflow: 'hidden',
  backgroundColor: '#1a1a1a',
} as const
const backgroundImage = { ...StyleSheet.absoluteFill, width: '100%', height: '100%' } as const
const buttons = { flexDirection: 'row' } as const
const centred = { justifyContent: 'center' } as const
