import { uiStore } from '../../app/stores/uiStore'

/** A web page has no bar of the system to hide; the shell still leaves out what it would draw under it. */
export const SystemNavBarControl = {
  fullScreen: (isSystemNavBarHidden = true): void => uiStore.setState({ isSystemNavBarHidden }),
}
