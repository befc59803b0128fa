import { faArrowTurnDown } from '@fortawesome/free-solid-svg-icons/faArrowTurnDown'
import { faDeleteLeft } from '@fortawesome/free-solid-svg-icons/faDeleteLeft'
import { faMicrophone } from '@fortawesome/free-solid-svg-icons/faMicrophone'
import { faMicrophoneSlash } from '@fortawesome/free-solid-svg-icons/faMicrophoneSlash'
import { faTrashCan } from '@fortawesome/free-solid-svg-icons/faTrashCan'
import { useLayoutEffect, useRef } from 'react'
import { View } from '../../focus/primitives'
import { Icon } from '../icons/Icon'
import { Text } from '../texts/Text'
import type { KeyboardKey } from './keyboardKey'

export function KeyContent(props: KeyboardKey & { color: string; size: number }) {
  const { name, label, textID, isRecording = false, color, size } = props
  if (name === 'mic') return <Mic isRecording={isRecording} color={color} size={size} />
  if (name === 'enter') return <Icon icon={faArrowTurnDown} color={color} size={size} style={turnedLeft} />
  if (name === 'del') return <Icon icon={faDeleteLeft} color={color} size={size} />
  if (name === 'clear') return <Icon icon={faTrashCan} color={color} size={size} />
  return (
    <Text testID={textID} style={{ color, fontSize: size }}>
      {label}
    </Text>
  )
}

const turnedLeft = { transform: 'rotate(90deg)' }

/** Pulses while the microphone is on. */
function Mic({ isRecording, color, size }: { isRecording: boolean; color: string; size: number }) {
  const iconBox = useRef<HTMLDivElement>(null)
  useLayoutEffect(() => {
    const element = iconBox.current
    if (!isRecording || !element) return
    const pulse = element.animate([{ transform: 'none' }, { transform: 'scale(1.2)' }], {
      duration: 500,
      easing: 'ease-in-out',
      direction: 'alternate',
      iterations: Number.POSITIVE_INFINITY,
    })
    return () => {
      const { transform } = getComputedStyle(element)
      pulse.cancel()
      element.animate([{ transform }, { transform: 'none' }], 200)
    }
  }, [isRecording])
  return (
    <View ref={iconBox}>
      <Icon icon={isRecording ? faMicrophoneSlash : faMicrophone} color={isRecording ? '#ff6b6b' : color} size={size} />
    </View>
  )
}
