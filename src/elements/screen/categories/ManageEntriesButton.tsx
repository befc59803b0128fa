// Opens the dialog for managing the screen's categories or the viewer's playlists.
import { faGear } from '@fortawesome/free-solid-svg-icons/faGear'
import { useState } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useCurrentScreenName } from '../../../base/app/routes/currentScreen'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import { contentStore } from '../../../base/app/stores/contentStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { Icon } from '../../../kit/components/icons/Icon'
import { Pressable } from '../../../kit/components/Pressable'
import type { FocusOptions } from '../../../kit/focus/FocusPressable'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { useGlobalStyles } from '../../../kit/styles/globalStyles'
import { supportsCustomCategories } from '../../../services/playlists/categories'
import { CategoryParametersModal, PlaylistParametersModal } from '../../playlists/dialogs'
import { getMenuItemDesignHeight, getMenuItemGap } from './menuMeasures'

type MenuStyling = {
  content?: { enable_category_management?: boolean }
  components?: Partial<Record<'button' | 'button_2nd', { _id?: string }>>
}

/** Whether a screen's menu has the button for managing categories or playlists. */
export const isCategoryManagementEnabled = (screen: string, content: MenuStyling['content']): boolean =>
  content?.enable_category_management !== false &&
  (screen === ScreenNames.My_Playlists || supportsCustomCategories(screen))

export const getSettingsButtonStyleId = (components: MenuStyling['components']) =>
  components?.button_2nd?._id ?? components?.button?._id

/** On these screens, the button manages playlists instead of categories. */
const PLAYLIST_SCREENS: readonly string[] = [ScreenNames.My_Playlists, ScreenNames.Library_Section]

type Props = { buttonStyleId: string | undefined; focusOptions?: FocusOptions; testID?: string }

export function ManageEntriesButton({
  buttonStyleId,
  focusOptions,
  testID = 'navigation_menu_category_management_button',
}: Props) {
  const screen = useCurrentScreenName()
  const styles = useGlobalStyles()
  const [isOpen, setOpen] = useState(false)
  const close = () => setOpen(false)
  const size = s(getMenuItemDesignHeight())
  return (
    <>
      <Pressable
        testID={testID}
        accessibilityLabel={getTranslation('accessibility_category_management')}
        animatorOptions={useFocusStyles({ elementType: 'Menus' })}
        focusOptions={focusOptions}
        onPress={() => setOpen(true)}
        style={[
          styles.getPressable(buttonStyleId),
          {
            width: size,
            height: size,
            marginRight: s(getMenuItemGap()),
            alignItems: 'center',
            justifyContent: 'center',
          },
        ]}
      >
        <Icon icon={faGear} size={getFontSize('text-base')} color={styles.getPressableText(buttonStyleId).color} />
      </Pressable>
      {isOpen &&
        (PLAYLIST_SCREENS.includes(screen) ? (
          <PlaylistParametersModal
            allowAdd
            kind={contentStore.getState().playlistNav.selectedKind}
            onPressClose={close}
          />
        ) : (
          <CategoryParametersModal onPressClose={close} />
        ))}
    </>
  )
}
