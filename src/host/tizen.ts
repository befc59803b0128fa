// What Tizen televisions offer to the pages that they install as applications.
import { pageGlobal } from './page'

type Tizen = {
  application?: { getCurrentApplication(): { exit(): void } }
  tvinputdevice?: { registerKey(name: string): void }
}

const tizen = () => pageGlobal('tizen') as Tizen | undefined

const KEYS = [
  ...['MediaPlayPause', 'MediaPlay', 'MediaPause', 'MediaStop', 'MediaRewind', 'MediaFastForward'],
  ...['MediaTrackPrevious', 'MediaTrackNext', 'ChannelUp', 'ChannelDown', 'ChannelList', 'PreviousChannel'],
  ...['ColorF0Red', 'ColorF1Green', 'ColorF2Yellow', 'ColorF3Blue', 'Info', 'Guide', 'Caption', ...'0123456789'],
]

/** Arrows, OK and back always come. All other keys of the remote control are the television's own until they are asked for. */
export function askForRemoteKeys(): void {
  const device = tizen()?.tvinputdevice
  for (const name of KEYS) {
    try {
      device?.registerKey(name)
    } catch {
      // Not every model has it, or the package lacks the privilege.
    }
  }
}

/** False where there is no such application. */
export function exitTizenApp(): boolean {
  const application = tizen()?.application
  application?.getCurrentApplication().exit()
  return application !== undefined
}
