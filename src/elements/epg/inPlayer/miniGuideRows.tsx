import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import dayjs from 'dayjs'
import { useJitteredClock } from '../../../base/app/clocks/minuteClock'
import { isPhone } from '../../../base/app/device/platform'
import { getCorrectStoragePrefix } from '../../../base/app/items/storagePrefix'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { isPageZoomed, s } from '../../../base/app/layout/sizes'
import { useAppStore } from '../../../base/app/stores/appStore'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import { useEpgStore } from '../../../base/app/stores/epgStore'
import { getTranslation } from '../../../base/app/texts/texts'
import type { ContentItem } from '../../../base/schemas/contentItem'
import type { EpgProgram } from '../../../base/schemas/epg'
import { GradientOverlay } from '../../../kit/components/gradients/GradientOverlay'
import { Icon } from '../../../kit/components/icons/Icon'
import { Image } from '../../../kit/components/images/Image'
import { Pressable, type PressableProps } from '../../../kit/components/Pressable'
import { ProgressBar } from '../../../kit/components/progress/ProgressBar'
import { Text } from '../../../kit/components/texts/Text'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { guideOfChannel } from '../../../services/content/guide/guideOfChannel'
import { programOnAir } from '../../../services/content/guide/onAir'
import { offersRestart } from '../../../services/content/guide/replay'
import { elapsedPercentage } from '../../../services/profiles/progress/contentProgress'
import { LiveTag, ReplayTag } from '../../tiles/tags/LiveTag'
import { displayedTitle } from '../../tiles/texts/lines'
import { ChannelLogo } from './ChannelLogo'

const ROW_BACKGROUND = 'rgba(255, 255, 255, 0.07)'
const whiteText = (size: Parameters<typeof getFontSize>[0]) => ({ color: '#ffffff', fontSize: getFontSize(size) })

type RowProps = Pick<PressableProps, 'focusOptions' | 'hasPreferredFocus' | 'onPress'> & { isMarked?: boolean }

function Row({ isMarked, style, ...row }: RowProps & PressableProps) {
  const markedColor = useAppStore(({ application }) => application.theme?.selected?.menus?.background_color)
  const { borderColor, borderWidth } = useFocusStyles({ elementType: 'Rails' }).focus
  const animator = { type: 'border', borderColor: borderColor || '#ffffff', borderWidth: borderWidth || s(2) }
  return (
    <Pressable
      {...row}
      aria-current={isMarked}
      focusOptions={{ ...row.focusOptions, animator }}
      style={[
        { overflow: 'hidden', borderRadius: s(4), backgroundColor: (isMarked && markedColor) || ROW_BACKGROUND },
        style,
      ]}
    />
  )
}

export function MiniGuideCategoryRow({ label, icon, ...row }: RowProps & { label: string; icon?: IconDefinition }) {
  return (
    <Row
      {...row}
      accessibilityLabel={label}
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        gap: s(6),
        minHeight: s(isPhone() ? 35 : 30),
        paddingHorizontal: s(8),
      }}
    >
      <Text numberOfLines={isPhone() ? 2 : 1} style={{ ...whiteText('text-sm'), flex: 1 }}>
        {label}
      </Text>
      {icon && <Icon icon={icon} color="#ffffff" size={getFontSize('text-sm')} />}
    </Row>
  )
}

function useTimes(program: EpgProgram | undefined): string {
  const clock = useDeviceStore(state => state.clockSetting)
  const at = (time: unknown, format: string) => dayjs.unix(Number(time)).format(format)
  return program ? `${at(program.s, `ddd ${clock}`)} - ${at(program.e, clock)}` : ''
}

function TimesLine({ times }: { times: string }) {
  return (
    <View style={{ flexDirection: 'row', alignItems: 'baseline', justifyContent: 'space-between', opacity: 0.75 }}>
      <Text numberOfLines={1} style={whiteText(isPhone() ? 'text-xs' : 'text-sm')}>
        {times}
      </Text>
      {!isPhone() && !isPageZoomed() && <Text style={whiteText('text-xs')}>{getTranslation('press_for_details')}</Text>}
    </View>
  )
}

export const getChannelRowHeight = () => s(isPhone() ? 66 : 62)

export function MiniGuideChannelRow({ channel, ...row }: RowProps & { channel: ContentItem }) {
  const programs = useEpgStore(({ epgTv }) => guideOfChannel(epgTv, channel._id)?.epg)
  const program = useJitteredClock(now => programOnAir(programs, now))
  const canRestart = useAppStore(() => offersRestart(channel))
  const times = useTimes(program)
  return (
    <Row
      {...row}
      testID="player_mini_epg_channel"
      style={{
        flexDirection: 'row',
        alignItems: 'center',
        gap: s(10),
        height: getChannelRowHeight(),
        paddingHorizontal: s(7),
      }}
    >
      <ChannelLogo channel={channel} size={s(isPhone() ? 50 : 45)} />
      <View style={{ flex: 1, minWidth: 0, gap: s(1) }}>
        <View style={{ flexDirection: 'row', alignItems: 'center', gap: s(6) }}>
          <Text
            numberOfLines={1}
            style={{ ...whiteText(isPhone() ? 'text-sm' : 'text-base'), flex: 1, fontWeight: 'bold' }}
          >
            {displayedTitle(channel)}
          </Text>
          {canRestart && <ReplayTag />}
        </View>
        {program && (
          <>
            <Text numberOfLines={1} style={whiteText(isPhone() ? 'text-xs' : 'text-sm')}>
              {program.n}
            </Text>
            <TimesLine times={times} />
          </>
        )}
      </View>
    </Row>
  )
}

type ProgramRowProps = RowProps & { program: EpgProgram; height: number; onAirSize: { width: number; height: number } }

/** The programme on air has a larger row, with its image. */
export function MiniGuideProgramRow({ program, height, onAirSize, ...row }: ProgramRowProps) {
  const progress = useJitteredClock(now => Math.ceil(elapsedPercentage(program, now)))
  const times = useTimes(program)
  const isLive = progress > 0
  return (
    <Row
      {...row}
      isMarked={isLive}
      testID="player_mini_epg_program"
      style={{
        height: isLive ? onAirSize.height : height,
        justifyContent: isLive ? 'flex-end' : 'center',
        padding: s(8),
      }}
    >
      {isLive && (
        <>
          <Image
            uri={getCorrectStoragePrefix({ imageUrl: program.m, contentType: 'Channels', ...onAirSize })}
            style={[StyleSheet.absoluteFill, { width: '100%', height: '100%' }]}
          />
          <GradientOverlay type="player-standard" color="#000000" />
          <LiveTag style={{ position: 'absolute', top: s(8), left: s(8) }} />
        </>
      )}
      <View style={{ gap: s(2) }}>
        <Text numberOfLines={1} style={{ ...whiteText('text-base'), fontWeight: 'bold' }}>
          {program.n}
        </Text>
        <TimesLine times={times} />
        {isLive && (
          <View style={{ marginTop: s(8) }}>
            <ProgressBar width="100%" progress={progress} />
          </View>
        )}
      </View>
    </Row>
  )
}
