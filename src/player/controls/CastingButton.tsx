import { faChromecast } from '@fortawesome/free-brands-svg-icons/faChromecast'
import { type ComponentProps, type RefObject, useSyncExternalStore } from 'react'
import { RoundPlayerButton } from '../../components/buttons/RoundPlayerButton'
import { ActionType } from '../../diagnostics/service/reports/names'
import { Reporting } from '../../diagnostics/service/reports/Reporting'
import { casting } from '../../host/casting'
import type { PlayerHandle } from '../service/engine/playerHandle'

export const hasReceiver = (): boolean => casting.isAvailable('Chromecast') || casting.isAvailable('Airplay')
export const useCastingStatus = () => useSyncExternalStore(casting.onChange, casting.status)

type Props = ComponentProps<typeof RoundPlayerButton> & { playerHandle: RefObject<PlayerHandle | null> }

export function CastingButton({ playerHandle, ...button }: Props) {
  const isCasting = useCastingStatus() !== undefined
  function start(): void {
    const handle = playerHandle.current
    const isAirplay = handle?.isAirplayAvailable()
    Reporting.sendReport('action', { actionType: isAirplay ? ActionType.PLAYER_AIRPLAY : ActionType.PLAYER_CHROMECAST })
    if (isAirplay) handle?.startAirplay()
    else handle?.startChromecast()
  }
  return (
    <RoundPlayerButton
      {...button}
      noMargin
      icon={faChromecast}
      text="casting"
      casting={isCasting}
      onPress={isCasting ? () => playerHandle.current?.stopCasting() : start}
    />
  )
}
