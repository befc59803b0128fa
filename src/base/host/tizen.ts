// The APIs that Tizen televisions offer to installed web applications.
import { pageGlobal } from './page'

type Tizen = {
  application?: { getCurrentApplication(): { exit(): void } }
  tvinputdevice?: { registerKey(name: string): void }
}

type SaverState = 'SCREEN_SAVER_OFF' | 'SCREEN_SAVER_ON'
type ProductApis = {
  appcommon?: { AppCommonScreenSaverState: Record<SaverState, number>; setScreenSaver(state: number): void }
}

const tizen = () => pageGlobal('tizen') as Tizen | undefined

const KEYS = [
  ...['MediaPlayPause', 'MediaPlay', 'MediaPause', 'MediaStop', 'MediaRewind', 'MediaFastForward'],
  ...['MediaTrackPrevious', 'MediaTrackNext', 'ChannelUp', 'ChannelDown', 'ChannelList', 'PreviousChannel'],
  ...['ColorF0Red', 'ColorF1Green', 'ColorF2Yellow', 'ColorF3Blue', 'Info', 'Guide', 'Caption', ...'0123456789'],
]

/** Requests the keys of the remote control that the television otherwise keeps for itself. */
export function registerRemoteKeys(): void {
  const device = tizen()?.tvinputdevice
  for (const name of KEYS) {
    try {
      device?.registerKey(name)
    } catch {
      // A model may lack this key, or the package the privilege.
    }
  }
}

export const tizenApplication = () => tizen()?.application?.getCurrentApplication()

/** Resolves when the script with the television's `webapis` has loaded or failed. */
let productApis: Promise<void> | undefined
let saverState: SaverState = 'SCREEN_SAVER_ON'

function loadProductApis(): Promise<void> {
  const script = Object.assign(document.createElement('script'), { src: '$WEBAPIS/webapis/webapis.js' })
  document.head.append(script)
  return new Promise(resolve => {
    script.onload = script.onerror = () => resolve()
  })
}

export function setScreenSaver(isOn: boolean): void {
  const state = isOn ? 'SCREEN_SAVER_ON' : 'SCREEN_SAVER_OFF'
  if (!tizen() || state === saverState) return
  saverState = state
  productApis ??= loadProductApis()
  void productApis.then(() => {
    const { appcommon } = (pageGlobal('webapis') ?? {}) as ProductApis
    appcommon?.setScreenSaver(appcommon.AppCommonScreenSaverState[saverState])
  })
}
