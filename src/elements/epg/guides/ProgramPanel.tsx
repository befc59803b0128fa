// The panel of the compact guide about the selected programme.
import { faPlay } from '@fortawesome/free-solid-svg-icons/faPlay'
import { useRef } from 'react'
import { useMinuteClock } from '../../../base/app/clocks/minuteClock'
import { serviceTimeSeconds } from '../../../base/app/clocks/serviceClock'
import { isTablet, isTV } from '../../../base/app/device/platform'
import { getContentAdapter } from '../../../base/app/items/contentAdapters'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { GuideStyling } from '../../../base/schemas/descriptor/guide'
import type { EpgChannel, EpgProgram } from '../../../base/schemas/epg'
import { DetailsButton } from '../../../kit/components/buttons/DetailsButton'
import { Icon } from '../../../kit/components/icons/Icon'
import { Image } from '../../../kit/components/images/Image'
import { Pressable } from '../../../kit/components/Pressable'
import { Text } from '../../../kit/components/texts/Text'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { isOnAir } from '../../../services/content/guide/onAir'
import { offersReplay } from '../../../services/content/guide/replay'
import { openProgram } from '../../../services/epg/openProgram'
import { MetaRow } from '../../tiles/meta/MetaRow'
import { titleStyle } from '../../tiles/meta/rowProps'
import { StatusTimeRow } from '../../tiles/meta/StatusTimeRow'
import { ChannelPreview } from '../preview/ChannelPreview'
import { useIsSelectionPointedAt } from './useIsSelectionPointedAt'

const PREVIEW_DELAY_MS = 2000

/** The selected programme, with its own channel and row: the grid may already show another day or category. */
export type CompactGuideSelection = {
  channel: ContentItem
  row: EpgChannel
  /** -1 for a placeholder in hours without a programme. */
  programIndex: number
}

type Props = { selection: CompactGuideSelection; styling: GuideStyling; hasPreview: boolean }

export function ProgramPanel(props: Props) {
  const { selection, styling, hasPreview } = props
  const { channel, row, programIndex } = selection
  const panel = useRef<HTMLDivElement>(null)
  const isPointedAt = useIsSelectionPointedAt(panel)
  const program = row.epg?.[programIndex]
  const text = titleStyle(styling.infobar)
  return (
    <View
      ref={panel}
      testID="tvguide_compact_selected_program_view_container"
      style={{ flexDirection: 'row', alignItems: 'center' }}
    >
      {program && (
        <>
          <PreviewBox {...props} program={program} hasPreview={hasPreview && isPointedAt} />
          <View
            style={{
              flex: 1,
              alignItems: 'flex-start',
              alignSelf: isTablet() ? 'flex-start' : 'center',
              marginLeft: s(20),
              gap: s(5),
            }}
          >
            <View testID="tvguide_compact_title_view_container" style={{ maxWidth: '100%' }}>
              <Text
                testID="tvguide_compact_title_text"
                numberOfLines={1}
                style={{ ...text, fontSize: getFontSize('text-3xl') }}
              >
                {program.n}
              </Text>
            </View>
            <View
              testID="tvguide_compact_play_view_container_2"
              style={{ flexDirection: 'row', alignItems: 'center', gap: s(5) }}
            >
              <StatusTimeRow item={channel} program={program} styling={styling} />
              <MetaRow item={channel} program={program} styling={styling.infobar} />
            </View>
            <Text
              testID="tvguide_compact_description_text"
              numberOfLines={2}
              style={{ ...text, fontSize: getFontSize('text-base') }}
            >
              {program.d}
            </Text>
            {!isTV() && (
              <DetailsButton
                variant="primary"
                text="more"
                styling={styling}
                onPress={() => openProgram(row, programIndex)}
              />
            )}
          </View>
        </>
      )}
    </View>
  )
}

function PreviewBox({ selection, styling, hasPreview, program }: Props & { program: EpgProgram }) {
  const { channel, row, programIndex } = selection
  const now = useMinuteClock(now => now - (now % 60))
  const [start, end] = [Number(program.s), Number(program.e)]
  const size = isTablet() ? { width: s(240), height: s(135) } : { width: s(213), height: s(120) }
  const canReplay = offersReplay(channel)
  const play = () => {
    const channels = getContentAdapter('Channels')
    const now = serviceTimeSeconds()
    if (isOnAir(program, now)) channels.play(channel)
    else if (end <= now && canReplay)
      channels.playCatchup(channel, { startType: '', program, programList: row.epg, programIndex })
  }
  return (
    <Pressable
      testID="tvguide_compact"
      accessibilityLabel={program.n}
      focusable={false}
      onPress={play}
      style={{
        ...size,
        justifyContent: 'flex-end',
        overflow: 'hidden',
        backgroundColor: styling.tvguide?.cell?.backgroundColor,
        borderRadius: s(Number(styling.tvguide?.cell?.borderRadius)),
      }}
    >
      <Image
        testID="tvguide_compact_channel_image_element"
        uri={
          program.m &&
          (/^https?:/.test(program.m) ? program.m : getCorrectStoragePrefix({ imageUrl: program.m, ...size }))
        }
        style={{ ...StyleSheet.absoluteFill, ...size }}
      />
      {!isTV() && start <= now && (now < end || canReplay) && (
        <View
          testID="tvguide_compact_play_view_container"
          style={[StyleSheet.absoluteFill, { alignItems: 'center', justifyContent: 'center' }]}
        >
          <Icon icon={faPlay} color="grey" size={60} />
        </View>
      )}
      {hasPreview && (
        <ChannelPreview
          key={program.i ?? start}
          testID="tvguide_compact_loading_view_container"
          channel={channel}
          program={program}
          delayMs={PREVIEW_DELAY_MS}
        />
      )}
      {isOnAir(program, now) && (
        <View testID="tvguide_compact_recording_view_container">
          <View
            testID="tvguide_compact_recording_done_view_container"
            style={{ height: s(3), backgroundColor: 'rgba(0, 0, 0, 0.5)' }}
          >
            <View
              testID="tvguide_compact_recording_progress_view_container"
              style={{
                height: '100%',
                width: `${((now - start) / (end - start)) * 100}%`,
                backgroundColor: styling.tvguide?.cell?.activeColor,
              }}
            />
          </View>
        </View>
      )}
    </Pressable>
  )
}
