/*
 * Renders a row of tags for a programme on a live stream: its status, plus marks for a set
 * reminder and an available replay. Hooks read the reminder, the replay offer and the minute clock
 * first; then one moment is fixed and used for both the status tag and the replay check. Nothing
 * appears without a programme, for other content types or in a `Sleek` hero.
 */
import { useMinuteClock } from '../../../base/app/clocks/minuteClock'
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { getTranslation } from '../../../base/app/texts/texts'
import { isSubItemData } from '../../../base/schemas/subItem'
import { View } from '../../../kit/focus/primitives'
import { isOnAir } from '../../../services/content/guide/onAir'
import { offersReplay } from '../../../services/content/guide/replay'
import { useRemindStatus } from '../../../services/profiles/reminders/reminders'
import { BigTag } from '../tags/BigTag'
import { ContentTag } from '../tags/ContentTag'
import { getStatusColor } from '../tags/styles'
import { getHeroType, isLiveStream, type ProgramRowProps } from './rowProps'

type Props = ProgramRowProps & {
  /** The time for which the status is shown, in unix seconds. */
  time?: number
}

/** Tags for the status of a programme, such as "live". */
export function StatusTimeRow({ item, program, styling, type: fallbackType = '', time }: Props) {
  const type = item?._contentType ?? fallbackType
  const isReminded = useRemindStatus(program?.i)
  // Sub-items are ruled out before `offersReplay` is asked, so it only gets full items.
  const hasReplay = useAppStore(() => !isSubItemData(item) && offersReplay(item))
  // Re-renders each minute, because the live tag shows the remaining minutes.
  useMinuteClock(now => Math.floor(now / 60))
  // Must stay below the hooks, which React needs in the same order on every render.
  if (!program || !isLiveStream(type) || getHeroType(styling) === 'Sleek') return null

  // A given `time` wins, even 0; otherwise the service's clock is read anew on each render.
  const now = time ?? serviceTimeSeconds()
  const canReplay = isOnAir(program, now) && hasReplay
  const tag = (text: string, testID: string) => (
    <BigTag
      testID={testID}
      label={getTranslation(text)}
      textColor="#ffffff"
      backgroundColor={getStatusColor('replay') || 'royalblue'}
      style={{ marginRight: s(2) }}
    />
  )
  return (
    <View
      testID={`helpers_landscape_status_${type}_view_container_2`}
      style={{ flexDirection: 'row', flexWrap: 'wrap', rowGap: s(2), marginVertical: s(5) }}
    >
      <ContentTag type={type} program={program} time={now} styling={styling} />
      {isReminded && tag('reminded', 'helpers_reminder_big')}
      {canReplay && tag('replay', 'helpers_replay_big')}
    </View>
  )
}
