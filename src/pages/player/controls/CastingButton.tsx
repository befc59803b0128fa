import { type ComponentProps, type RefObject, useSyncExternalStore } from 'react'
import { isPWA, isTV, isWeb } from '../../../base/app/device/platform'
import { toastStore } from '../../../base/app/stores/toastStore'
import { casting } from '../../../base/host/casting'
import { RoundPlayerButton } from '../../../kit/components/buttons/RoundPlayerButton'
import { Reporting } from '../../../services/diagnostics/reports/Reporting'
import { ActionType } from '../../../services/diagnostics/reports/reportTypes'
import type { PlayerHandle } from '../../../services/player/engine/playerHandle'
import { castingIcon } from './castingIcon'

export const hasCastingButton = (): boolean => !isTV() && !isPWA()
export const useCastingStatus = () => useSyncExternalStore(casting.onChange, casting.status)

export function toggleCasting(handle: PlayerHandle | null): void {
  if (casting.status() !== undefined) {
    handle?.stopCasting()
    return
  }
  const isAirplay = handle?.isAirplayAvailable()
  Reporting.sendReport('action', { actionType: isAirplay ? ActionType.PLAYER_AIRPLAY : ActionType.PLAYER_CHROMECAST })
  // Leaves full screen, in which the page might cover the browser's list of receivers.
  if (handle && isWeb()) handle.presentationMode = 'inline'
  if (isAirplay) handle?.startAirplay()
  else handle?.startChromecast()
  if (casting.status() === undefined) toastStore.getState().showToast('no_cast_device', 'error')
}

type Props = ComponentProps<typeof RoundPlayerButton> & { playerHandle: RefObject<PlayerHandle | null> }

export function CastingButton({ playerHandle, ...button }: Props) {
  const isCasting = useCastingStatus() !== undefined
  return (
    <RoundPlayerButton
      {...button}
      noMargin
      icon={castingIcon()}
      text="casting"
      casting={isCasting}
      onPress={() => toggleCasting(playerHandle.current)}
    />
  )
}
