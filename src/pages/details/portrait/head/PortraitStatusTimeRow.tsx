// Status, year and genres of a programme or a recording on a portrait page.

import dayjs from 'dayjs'
import { useMemo } from 'react'
import { useMinuteClock } from '../../../../base/app/clocks/minuteClock'
import { serviceTimeSeconds } from '../../../../base/app/clocks/serviceClock'
import { getFontSize } from '../../../../base/app/layout/fontSize'
import { s } from '../../../../base/app/layout/sizes'
import { ScreenNames as S } from '../../../../base/app/routes/screenNames'
import { useDeviceStore } from '../../../../base/app/stores/deviceStore'
import { getTranslation } from '../../../../base/app/texts/texts'
import type { ContentItem } from '../../../../base/schemas/contentItem'
import { type EpgProgram, genresOfProgram } from '../../../../base/schemas/epg'
import { BigTag } from '../../../../elements/tiles/tags/BigTag'
import { ContentTag } from '../../../../elements/tiles/tags/ContentTag'
import { TagsChannels } from '../../../../elements/tiles/tags/Genres'
import { getStatusColor } from '../../../../elements/tiles/tags/styles'
import { Text } from '../../../../kit/components/texts/Text'
import { View } from '../../../../kit/focus/primitives'
import { ScrollView } from '../../../../kit/focus/scrolling/ScrollView'
import { isOnAir } from '../../../../services/content/guide/onAir'
import { getRecordingTimeStatus, recordStatus } from '../../../../services/profiles/lists/recordings'
import { remindStatus } from '../../../../services/profiles/reminders/reminders'
import { type DetailsRowProps, type DetailsStyling, titleColor } from '../../rows/rowProps'

type Look = { styling: DetailsStyling; channel?: ContentItem; isCentred?: boolean }
type StatusProps = Look & { program: EpgProgram }

const MAX_GENRES = 2
const rowStyle = () => ({ flexDirection: 'row', alignItems: 'center', gap: s(2) }) as const

export function PortraitStatusTimeRow({ item: { program }, type, ...look }: DetailsRowProps & Look) {
  useMinuteClock(now => Math.floor(now / 60))
  if (!program) return null
  if (type === S.Program) return <ProgramStatus {...look} program={program} />
  return type === S.Recording ? <RecordingStatus {...look} program={program} /> : null
}

function ProgramStatus({ program, channel, styling, isCentred }: StatusProps) {
  const [isRecorded, isReminded] = useMemo(
    () => [program.i !== undefined && recordStatus(program.i), remindStatus(program.i)],
    [program],
  )
  const status = isRecorded && getRecordingTimeStatus(program)
  const id = 'helpers_portrait_status_time'
  const year = program.mt?.ye
  const genres = genresOfProgram(program)
  const statusTag = (textKey: string, backgroundColor?: string) => (
    <BigTag
      testID={`${id}_${textKey}`}
      variant="status"
      label={getTranslation(textKey)}
      backgroundColor={backgroundColor}
    />
  )
  const replayColor = getStatusColor('replay') || 'royalblue'
  return (
    <View testID={`${id}_view_container`} style={{ gap: s(4), alignItems: isCentred ? 'center' : 'flex-start' }}>
      <View testID={`${id}_view_container_2`}>
        <View testID={`${id}_view_container_3`} style={rowStyle()}>
          {year && <BigTag testID={`${id}_year`} label={year} formatLabel={String} />}
          {genres.length > 0 && (
            <View testID={`${id}_view_container_5`}>
              <TagsChannels tags={genres} maxTags={MAX_GENRES} />
            </View>
          )}
          {program.p && <BigTag testID={`${id}_rating`} label={program.p} formatLabel={String} />}
        </View>
      </View>
      <View testID={`${id}_view_container_7`} style={{ ...rowStyle(), flexWrap: 'wrap' }}>
        <View testID={`${id}_view_container_8`}>
          <ContentTag type="Channels" program={program} channel={channel} styling={styling} />
        </View>
        <View testID={`${id}_view_container_9`} style={rowStyle()}>
          {status && statusTag(status)}
          {isReminded && statusTag('reminded', replayColor)}
          {isOnAir(program, serviceTimeSeconds()) &&
            channel?.interactivetv?.pausetv_enabled &&
            statusTag('restart', replayColor)}
        </View>
      </View>
    </View>
  )
}

function RecordingStatus({ program, styling, isCentred }: StatusProps) {
  const clock = useDeviceStore(state => state.clockSetting)
  const id = 'helpers_portrait_recording'
  const year = program.mt?.ye
  const genres = genresOfProgram(program)
  const text = { color: titleColor(styling), fontSize: getFontSize('text-sm') }
  const times = [program.s, program.e].flatMap(time => (time ? dayjs.unix(Number(time)).format(clock) : []))
  const dot = <DotInBetween styling={styling} />
  return (
    <View testID={`${id}_view_container_4`} style={{ maxWidth: '100%', alignSelf: isCentred ? 'center' : undefined }}>
      <ScrollView horizontal testID={`${id}_view_container_5`} contentContainerStyle={rowStyle()}>
        <BigTag
          testID={`${id}_status`}
          variant="status"
          label={getTranslation(getRecordingTimeStatus(program) ?? 'planned')}
        />
        <View testID={`${id}_view_container_7`}>{dot}</View>
        <View testID={`${id}_view_container_8`}>
          <Text testID={`${id}_text_label_2`} style={text}>
            {times.join(' - ')}
          </Text>
        </View>
        <View testID={`${id}_view_container_9`} style={{ ...rowStyle(), marginLeft: s(4) }}>
          {year && (
            <View testID={`${id}_view_container_10`}>
              <Text testID={`${id}_text_label_3`} style={text}>
                {year}
              </Text>
            </View>
          )}
          {year && genres.length > 0 && dot}
          <View testID={`${id}_view_container_11`}>
            <TagsChannels tags={genres} maxTags={MAX_GENRES} />
          </View>
          {program.p && dot}
          {program.p && <BigTag testID={`${id}_rating`} label={program.p} formatLabel={String} />}
        </View>
      </ScrollView>
    </View>
  )
}

const DotInBetween = ({ styling }: { styling: DetailsStyling }) => (
  <View testID="helpers_portrait_dot_in_between_view_container" style={{ paddingHorizontal: s(3) }}>
    <View
      testID="helpers_portrait_dot_in_between_view_container_2"
      style={{
        width: s(3),
        height: s(3),
        borderRadius: '50%',
        backgroundColor: titleColor(styling),
      }}
    />
  </View>
)
