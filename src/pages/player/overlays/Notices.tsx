// Messages over the video, such as errors.
import type { IconDefinition } from '@fortawesome/free-solid-svg-icons'
import { faCoins } from '@fortawesome/free-solid-svg-icons/faCoins'
import { faLock } from '@fortawesome/free-solid-svg-icons/faLock'
import { isPhone } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { getTranslation } from '../../../base/app/texts/texts'
import { Icon } from '../../../kit/components/icons/Icon'
import { Image } from '../../../kit/components/images/Image'
import { LiveRegion } from '../../../kit/components/texts/LiveRegion'
import { ActivityIndicator, StyleSheet, View } from '../../../kit/focus/primitives'
import { useBrandingLogo } from '../../../kit/styles/branding'
import type { Gate } from '../../../services/commerce/gateSequence'
import type { PlayerError } from '../../../services/player/engine/playerProps'
import { useCastingStatus } from '../controls/CastingButton'
import { castingIcon } from '../controls/castingIcon'
import { PlayerText } from '../PlayerText'
import type { Session } from '../session/session'

const GATE_NOTICES: Record<Gate, [icon: IconDefinition, text: string]> = {
  upsell: [faLock, 'upsell_content'],
  payment: [faCoins, 'get_access_paid_content'],
  lock: [faLock, 'parental_locked_content'],
}

const centred = [StyleSheet.absoluteFill, { alignItems: 'center', justifyContent: 'center' }] as const

type Props = { session: Session }

export const Notices = (props: Props) => (
  <LiveRegion pointerEvents="none" style={StyleSheet.absoluteFill}>
    <CurrentNotice {...props} />
  </LiveRegion>
)

function CurrentNotice({ session }: Props) {
  const { gate, error, isPlayerReady, loading, panel, zapperIndex } = session.store()
  const receiver = useCastingStatus()
  if (zapperIndex !== undefined) return null
  if (error) return <ErrorMessage {...error} />
  if (gate) return <Notice notice={GATE_NOTICES[gate]} isBehindDialog={Boolean(panel)} />
  if (receiver) return <Notice notice={[castingIcon(receiver === 'Airplay'), 'playing_cast']} />
  if (!isPlayerReady) return <Loader />
  if (!loading) return null
  return (
    <View className="player-buffering" pointerEvents="none" style={[centred, { backgroundColor: '#00000080' }]}>
      <ActivityIndicator color="#ffffff" />
    </View>
  )
}

function Loader() {
  return (
    <View testID="player_loader" pointerEvents="none" style={[centred, { gap: s(24), backgroundColor: '#000000' }]}>
      <Image uri={useBrandingLogo()} contentFit="contain" style={{ width: s(160), height: s(56) }} />
      <ActivityIndicator color="#ffffff" />
    </View>
  )
}

type NoticeProps = {
  notice: [IconDefinition, string]
  /** A panel is open in front of the notice. */
  isBehindDialog?: boolean
}

function Notice({ notice: [icon, text], isBehindDialog }: NoticeProps) {
  return (
    <View
      testID="player_notice"
      pointerEvents="none"
      style={[
        centred,
        { zIndex: 1, flexDirection: 'row', gap: s(10), padding: s(24) },
        isBehindDialog && { opacity: 0 },
      ]}
    >
      <Icon icon={icon} color="#ffffff" size={getFontSize('text-3xl')} />
      <PlayerText size={isPhone() ? 'text-xl' : 'text-lg'} style={{ flexShrink: 1 }}>
        {getTranslation(text)}
      </PlayerText>
    </View>
  )
}

/** `type` and `error` are codes, such as "ERROR - 1002" and "HTTP_ERROR". */
function ErrorMessage({ type, error }: PlayerError) {
  const box = {
    alignItems: 'center',
    gap: s(6),
    padding: s(20),
    borderRadius: s(5),
    backgroundColor: '#1c1c1ce6',
  } as const
  return (
    <View pointerEvents="none" style={[centred, { zIndex: 1 }]}>
      <View testID="player_error" style={box}>
        <PlayerText size="text-2xl" bold>
          {getTranslation('error')}
        </PlayerText>
        <PlayerText size="text-lg" bold>
          {type}
        </PlayerText>
        <PlayerText size="text-base">{error}</PlayerText>
      </View>
    </View>
  )
}
