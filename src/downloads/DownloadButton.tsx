// Downloading isn't built yet, so the button draws nothing and takes no room.
import type { ButtonStyling } from '../components/buttons/buttonLook'

type Props = { styling: ButtonStyling; mediaCollection: object; mediaAsset?: object; backgroundColor?: string }

export const useIsDownloadButtonVisible = (_button: Props): boolean => false

export const DownloadButton = (_button: Props) => null
