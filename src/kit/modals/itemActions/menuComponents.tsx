// Components of an item's menu for the bottom sheet and the drawer.
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { aspectFor } from '../../../services/content/catalogue/audioImages'
import { Icon } from '../../components/icons/Icon'
import { Image } from '../../components/images/Image'
import { Text } from '../../components/texts/Text'
import { type Style, StyleSheet, View } from '../../focus/primitives'
import type { ModalStyle } from '../../styles/globalStyles'
import { DialogTexts } from '../DialogLayer'
import type { ItemAction, ItemActionsHeader } from './itemActions'

const DANGER = '#ff6b6b'
const FILL = { ...StyleSheet.absoluteFill, width: '100%', height: '100%' }

export const menuColorsOf = ({ title_color, background_color }: ModalStyle) => ({
  color: title_color || '#ffffff',
  backgroundColor: background_color || '#1e1e1e',
})

export const itemActionLabel = ({ label, labelKey }: ItemAction): string => label ?? getTranslation(labelKey)

type HeaderProps = {
  header: ItemActionsHeader
  color: string
  titleTestID: string
  style: Style
  imageStyle: { height: number; borderRadius: number }
  subtitle: { fontSize: number; marginTop: number }
}

export function MenuHeader({ header, color, titleTestID, style, imageStyle, subtitle }: HeaderProps) {
  const { title, imageUri, imageBlurUri, imageShape = 'widescreen' } = header
  const width = Math.round(imageStyle.height * aspectFor(imageShape))
  const divider = { borderBottomWidth: 1, borderColor: 'rgba(255,255,255,0.12)' }
  return (
    <View style={[{ ...divider, paddingBottom: s(12), marginBottom: s(4) }, style]}>
      {imageUri && (
        <View style={{ ...imageStyle, width, overflow: 'hidden', backgroundColor: 'rgba(255,255,255,0.06)' }}>
          {imageBlurUri && <Image uri={imageBlurUri} contentFit="cover" style={FILL} />}
          <Image uri={imageUri} contentFit="contain" style={FILL} />
        </View>
      )}
      <DialogTexts style={{ flexShrink: 1 }}>
        <Text
          testID={titleTestID}
          numberOfLines={1}
          style={{ color, fontWeight: 'bold', fontSize: getFontSize('text-base') }}
        >
          {title}
        </Text>
        {header.subtitle && (
          <Text numberOfLines={1} style={{ ...subtitle, color, opacity: 0.7 }}>
            {header.subtitle}
          </Text>
        )}
      </DialogTexts>
    </View>
  )
}

type ActionContentProps = {
  action: ItemAction
  color: string
  /** In design units. */
  glyphWidth: number
  /** Font size classes, such as "text-lg". */
  glyphSize: string
  labelSize: string
}

export function ActionContent({ action, color: defaultColor, glyphWidth, glyphSize, labelSize }: ActionContentProps) {
  const color = action.danger ? DANGER : defaultColor
  return (
    <>
      <View style={{ width: s(glyphWidth), alignItems: 'center' }}>
        <Icon icon={action.icon} color={color} size={getFontSize(glyphSize)} />
      </View>
      <Text numberOfLines={1} style={{ color, fontSize: getFontSize(labelSize) }}>
        {itemActionLabel(action)}
      </Text>
    </>
  )
}
