// The rows of the phone guide's two lists: channels, and the programmes of one channel.
import dayjs from 'dayjs'
import { useMinuteClock } from '../../../base/app/clocks/minuteClock'
import { formatRemainingLabel } from '../../../base/app/items/duration'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { useProfileStore } from '../../../base/app/stores/profileStore'
import { getTranslation } from '../../../base/app/texts/texts'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { GuideStyling } from '../../../base/schemas/descriptor/guide'
import type { EpgChannel, EpgProgram } from '../../../base/schemas/epg'
import { buttonLook } from '../../../kit/components/buttons/buttonLook'
import { Image } from '../../../kit/components/images/Image'
import { Pressable, type PressableProps } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { View } from '../../../kit/focus/primitives'
import { useProgressStyles } from '../../../kit/styles/elementStyles'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { ON_PAGE_COLOR, pageColors } from '../../../kit/styles/pageColors'
import { isOnAir, programOnAir } from '../../../services/content/guide/onAir'
import { offersReplay } from '../../../services/content/guide/replay'
import { guideLogoUrl } from '../../../services/epg/guideLogoUrl'
import { recordStatus } from '../../../services/profiles/lists/recordings'
import { elapsedPercentage } from '../../../services/profiles/progress/contentProgress'
import { useRemindStatus } from '../../../services/profiles/reminders/reminders'
import { BigTag } from '../../tiles/tags/BigTag'
import { getStatusColor, getTagStyles } from '../../tiles/tags/styles'

const pageText = (size: string) => ({ color: ON_PAGE_COLOR, fontSize: getFontSize(size) })

type CardProps = { styling: GuideStyling; onPress: () => void }

function Card({ styling, style, ...card }: CardProps & PressableProps) {
  const backgroundColor = styling.tvguide?.cell?.backgroundColor || 'rgba(0, 0, 0, 0.80)'
  const { borderRadius } = buttonLook(styling).box
  return (
    <Pressable
      {...card}
      animatorOptions={useFocusStyles({ elementType: 'Buttons' })}
      style={[{ overflow: 'hidden', backgroundColor, borderRadius }, pageColors(backgroundColor), style]}
    />
  )
}

function useTimeRange(program: EpgProgram | undefined): string {
  const clock = useDeviceStore(state => state.clockSetting)
  return program ? [program.s, program.e].map(time => dayjs.unix(Number(time)).format(clock)).join(' - ') : ''
}

/** Rounded up to whole minutes; zero if the programme isn't on air. */
const useSecondsLeft = (program: EpgProgram | undefined) =>
  useMinuteClock(now => (program && isOnAir(program, now) ? Math.ceil((Number(program.e) - now) / 60) * 60 : 0))

const remainingLabel = (seconds: number) => formatRemainingLabel(seconds, getTranslation('left'))

const LOGO = { width: 72, height: 72 }
export const CHANNEL_ROW_HEIGHT = 96

/** For another day, the row shows the programme that runs at the current time of day. */
export function PhoneChannelRow({ row, offsetDay, ...card }: CardProps & { row: EpgChannel; offsetDay: number }) {
  const program = useMinuteClock(now => programOnAir(row.epg, dayjs.unix(now).add(offsetDay, 'day').unix()))
  const secondsLeft = useSecondsLeft(offsetDay === 0 ? program : undefined)
  const times = useTimeRange(program)
  const { progress } = useProgressStyles()
  const title = [row.d, row.n].filter(Boolean).join('. ')
  return (
    <Card
      {...card}
      testID="tvguide_vertical_row"
      style={{ flexDirection: 'row', alignItems: 'center', gap: 12, height: CHANNEL_ROW_HEIGHT, paddingHorizontal: 12 }}
    >
      <Image
        testID="tvguide_vertical_channel_image_element"
        uri={guideLogoUrl(row.m, LOGO)}
        style={{ ...LOGO, borderRadius: 4 }}
      />
      <View testID="tvguide_vertical_title_view_container" style={{ flex: 1, minWidth: 0, gap: 2 }}>
        <Text
          testID="tvguide_vertical_title_text"
          numberOfLines={1}
          style={{ ...pageText('text-base'), fontWeight: 'bold' }}
        >
          {title}
        </Text>
        <Text testID="tvguide_vertical_description_text" numberOfLines={1} style={pageText('text-sm')}>
          {program?.n}
        </Text>
        <Text testID="tvguide_vertical_time_text" style={{ ...pageText('text-xs'), marginTop: 4 }}>
          {times}
        </Text>
        {offsetDay === 0 && (
          <Text
            testID="tvguide_vertical_duration_text"
            style={{ ...pageText('text-xs'), color: progress, fontWeight: 'bold' }}
          >
            {remainingLabel(secondsLeft)}
          </Text>
        )}
      </View>
    </Card>
  )
}

export const getProgramRowHeight = () => s(100)

type ProgramProps = { program: EpgProgram; channel: ContentItem }

export function PhoneProgramRow({ program, channel, ...card }: CardProps & ProgramProps) {
  const secondsLeft = useSecondsLeft(program)
  const percent = useMinuteClock(now => Math.ceil(elapsedPercentage(program, now)))
  const times = useTimeRange(program)
  const colors = useProgressStyles()
  return (
    <Card
      {...card}
      testID="programs_entry"
      style={{ justifyContent: 'center', gap: s(5), height: getProgramRowHeight(), paddingHorizontal: s(12) }}
    >
      <Text numberOfLines={1} style={{ ...pageText('text-base'), fontWeight: 'bold' }}>
        {program.n}
      </Text>
      <Text numberOfLines={2} style={{ ...pageText('text-sm'), opacity: 0.75 }}>
        {program.d}
      </Text>
      <View style={{ flexDirection: 'row', alignItems: 'center', gap: s(8) }}>
        <StatusTimeRow program={program} channel={channel} isLive={secondsLeft > 0} />
        <Text style={pageText('text-sm')}>{times}</Text>
        {secondsLeft > 0 && (
          <Text style={{ ...pageText('text-sm'), fontWeight: 'bold' }}>{remainingLabel(secondsLeft)}</Text>
        )}
      </View>
      {secondsLeft > 0 && (
        <View
          role="progressbar"
          aria-label={remainingLabel(secondsLeft)}
          aria-valuenow={percent}
          style={{ position: 'absolute', left: 0, right: 0, bottom: 0, backgroundColor: colors.base }}
        >
          <View style={{ width: `${percent}%`, height: s(3), backgroundColor: colors.progress }} />
        </View>
      )}
    </Card>
  )
}

function StatusTimeRow({ program, channel, isLive }: ProgramProps & { isLive: boolean }) {
  const hasEnded = useMinuteClock(now => Number(program.e) <= now)
  const isRecorded = useProfileStore(() => recordStatus(program.i ?? ''))
  const isReminded = useRemindStatus(program.i)
  const hasCatchup = useAppStore(state => offersReplay(channel, state))
  const replay = getStatusColor('replay') || 'royalblue'
  const tag = (key: string, backgroundColor: string) => (
    <BigTag
      variant="status"
      testID={`programs_status_time_row_${key}`}
      label={getTranslation(key)}
      backgroundColor={backgroundColor}
      textColor={getTagStyles().color}
    />
  )
  return (
    <>
      {isLive && tag('live', getStatusColor('live') || 'crimson')}
      {isRecorded && hasEnded && tag('recorded', 'crimson')}
      {isReminded && tag('reminded', replay)}
      {hasEnded && program.cu === true && hasCatchup && tag('replay', replay)}
    </>
  )
}
