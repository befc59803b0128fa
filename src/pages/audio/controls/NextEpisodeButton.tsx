// Offers the next episode for some seconds, with a button that fills up meanwhile.
import { faForwardStep } from '@fortawesome/free-solid-svg-icons/faForwardStep'
import { useEffect, useEffectEvent, useRef } from 'react'
import { isTV } from '../../../base/app/device/platform'
import { OVERSCAN } from '../../../base/app/layout/contentInsets'
import { s } from '../../../base/app/layout/sizes'
import { a11yProps } from '../../../base/app/testId'
import { getTranslation } from '../../../base/app/texts/texts'
import { Icon } from '../../../kit/components/icons/Icon'
import { FocusPressable } from '../../../kit/focus/FocusPressable'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { useFocusStyles } from '../../../kit/styles/focusStyles'
import { PlayerText } from '../../player/PlayerText'

const FILL = { delay: 300, duration: 10_000, fill: 'both' } as const

export function NextEpisodeButton({ onPress, onTimerEnd }: { onPress: () => void; onTimerEnd: () => void }) {
  const fill = useRef<HTMLDivElement>(null)
  const { backgroundColor } = useFocusStyles({ elementType: 'Buttons' }).focus
  const end = useEffectEvent(onTimerEnd)
  useEffect(() => {
    const animation = fill.current?.animate({ transform: ['scaleX(0)', 'scaleX(1)'] }, FILL)
    const timer = setTimeout(() => end(), FILL.delay + FILL.duration)
    return () => {
      animation?.cancel()
      clearTimeout(timer)
    }
  }, [])
  return (
    <FocusPressable
      {...a11yProps(['audio_player', 'next_episode', 'button'], 'next_episode')}
      focusOptions={{ focusKey: 'next-episode', hasPreferredFocus: true, guarded: true }}
      onPress={onPress}
      style={{
        position: 'absolute',
        right: s(isTV() ? OVERSCAN.horizontal : 20),
        bottom: s(isTV() ? OVERSCAN.vertical : 20),
        minWidth: s(150),
        height: s(40),
        flexDirection: 'row',
        alignItems: 'center',
        justifyContent: 'center',
        gap: s(10),
        paddingHorizontal: s(12),
        borderRadius: s(8),
        overflow: 'hidden',
        backgroundColor: '#ffffff30',
      }}
    >
      <View
        ref={fill}
        style={[StyleSheet.absoluteFill, { backgroundColor, transform: 'scaleX(0)', transformOrigin: 'left' }]}
      />
      <PlayerText size="text-base" style={{ position: 'relative' }}>
        {getTranslation('next_episode')}
      </PlayerText>
      <Icon icon={faForwardStep} color="#ffffff" size={s(16)} style={{ position: 'relative' }} />
    </FocusPressable>
  )
}
