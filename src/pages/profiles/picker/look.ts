// The sizes and colours that the picker's tiles and layouts share.
import { isPhone, isTablet } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { getOrientation } from '../../../base/app/layout/sizes'
import { useMiniPlayerPadding } from '../../../base/app/layout/useContentBottomPadding'
import { useRealDimensions } from '../../../base/app/layout/windowDimensions'
import { useAppStore } from '../../../base/app/stores/appStore'
import { buttonLookById } from '../../../kit/components/buttons/buttonLook'

/** The factors are fractions of the layout's width. */
const getProfileGridMetrics = (isTabletPortrait: boolean) =>
  isTabletPortrait
    ? { columns: 2, cellWidthFactor: 0.42, avatarFactor: 0.13 }
    : { columns: 3, cellWidthFactor: 0.25, avatarFactor: 0.08 }

export function usePickerSizes() {
  const { width, height } = useRealDimensions()
  const { columns, cellWidthFactor, avatarFactor } = getProfileGridMetrics(
    isTablet() && getOrientation() === 'portrait',
  )
  const stackedAvatar = width * (isPhone() ? 0.2 : 0.08)
  return {
    width,
    height,
    columns,
    cellWidth: width * cellWidthFactor,
    /** The avatar's size in a tile with the name beside it. */
    sideAvatar: width * avatarFactor,
    stackedAvatar,
    /** The largest width of the name below the avatar. */
    stackedName: Math.max(stackedAvatar, 4 * getFontSize('text-base')),
  }
}

/** The height of the system inset and of the mini player. */
export const usePickerBottomInset = () => useSafeAreaInsets().bottom + useMiniPlayerPadding()

export const usePickerDesign = () => useAppStore(({ application }) => application.authentication?.profiles)

export const useProfileTileLook = () => buttonLookById(usePickerDesign()?.components?.button?._id)
