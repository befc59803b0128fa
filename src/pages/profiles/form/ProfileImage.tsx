// A dialog above the profile form, in which the viewer chooses one of the operator's avatars.
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { a11yProps, testID } from '../../../base/app/testId'
import { useTranslation } from '../../../base/app/texts/useTranslation'
import { ButtonFrame } from '../../../kit/components/buttons/ButtonFrame'
import { buttonLook } from '../../../kit/components/buttons/buttonLook'
import { xmark } from '../../../kit/components/icons/glyphs'
import { Icon } from '../../../kit/components/icons/Icon'
import { Text } from '../../../kit/components/texts/Text'
import { ItemSizeEvaluator } from '../../../kit/focus/lists/ItemSizeEvaluator'
import { View } from '../../../kit/focus/primitives'
import { modalCardStyle } from '../../../kit/modals/cardStyle'
import { DialogTexts } from '../../../kit/modals/DialogLayer'
import { ModalShell } from '../../../kit/modals/ModalShell'
import type { ModalStyle } from '../../../kit/styles/globalStyles'
import { ON_PAGE_COLOR } from '../../../kit/styles/pageColors'
import { usePickerDesign } from '../picker/look'
import { AvatarButton } from './AvatarButton'
import { getAvatarModalMetrics } from './avatarModalMetrics'

type Avatar = { image?: string }
type Props = {
  styling: ModalStyle
  setShowProfileImageSelection: (show: false) => void
  setProfileImage: (avatar: Avatar, index: number) => void
}

export function ProfileImage({ styling, setShowProfileImageSelection, setProfileImage }: Props) {
  const translate = useTranslation()
  const { width, height } = useRealDimensions()
  const metrics = getAvatarModalMetrics(width, height, isPhone())
  const avatars = usePickerDesign()?.avatars ?? []
  const { box, color } = buttonLook(styling)
  const close = () => setShowProfileImageSelection(false)
  return (
    <ModalShell onClose={close} backdropOpacity={0.5}>
      <View
        testID="profiles_view_container_3"
        style={{
          width: metrics.cardWidth,
          height: metrics.cardHeight,
          padding: s(12),
          ...modalCardStyle(styling),
        }}
      >
        <View
          testID="profiles_choose_avatar_view_container"
          style={{ flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between', marginBottom: s(8) }}
        >
          <DialogTexts>
            <Text
              testID="profiles_choose_avatar_text_label"
              style={{ color: ON_PAGE_COLOR, fontSize: getFontSize('text-2xl') }}
            >
              {translate('choose_avatar')}
            </Text>
          </DialogTexts>
          <ButtonFrame
            {...a11yProps(['profiles', 'avatar_close', 'button'], 'close')}
            focusOptions={{ focusKey: 'close-button', nextFocusDown: GRID }}
            onPress={close}
            style={[box, { width: s(35), height: s(35) }]}
          >
            <Icon icon={xmark} color={color} size={getFontSize('text-2xl')} />
          </ButtonFrame>
        </View>
        <View
          testID="profiles_avatar_list_view_container"
          style={{ flex: 1, minHeight: 0, maxHeight: metrics.listHeight }}
        >
          <ItemSizeEvaluator
            key={metrics.columns}
            type="grid"
            focusKey={GRID}
            nextFocusUp="close-button"
            trapFocusLeft
            trapFocusRight
            trapFocusDown
            numColumns={metrics.columns}
            data={avatars}
            keyExtractor={avatarKey}
            itemSeperatorSize={s(5)}
            itemSize={metrics.avatarSize * FOCUS_SCALE}
            initialFocusIndex={0}
            drawDistance={Number.MAX_SAFE_INTEGER}
            style={{ height: '100%' }}
            renderItem={({ item, index }) => (
              <View
                style={{ height: metrics.avatarSize * FOCUS_SCALE, alignItems: 'center', justifyContent: 'center' }}
              >
                <AvatarButton
                  testID={testID('profiles', 'avatar', index)}
                  imageTestID="profiles_image_element"
                  accessibilityLabel={`${translate('accessibility_select_profile_icon')} ${index + 1}`}
                  uri={item.image ?? ''}
                  size={metrics.avatarSize}
                  borderWidth={s(2)}
                  hasPreferredFocus={index === 0}
                  frame={{ color: box.backgroundColor, width: s(2) }}
                  onPress={() => setProfileImage(item, index)}
                />
              </View>
            )}
          />
        </View>
      </View>
    </ModalShell>
  )
}

const GRID = 'icon-list'
/** A cell is taller than its avatar by this factor: the focused avatar grows, and must not be cut off. */
const FOCUS_SCALE = 1.1

const avatarKey = ({ image }: Avatar, index: number) => image ?? `${index}`
