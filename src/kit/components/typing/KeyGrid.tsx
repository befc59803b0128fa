import { useRef } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useMemo } from '../../../base/app/layout/layoutMemo'
import { View } from '../../focus/primitives'
import { ButtonFrame } from '../buttons/ButtonFrame'
import { buttonLookById } from '../buttons/buttonLook'
import { KeyContent } from './KeyContent'
import type { KeyboardKey } from './keyboardKey'

type Props = {
  /** The caller has to memoize the array, because a new one re-renders the keys. */
  keys: readonly KeyboardKey[]
  columns: number
  gap: number
  textSize: string
  buttonId: string | undefined
  /** By default, the background of the button component. */
  background?: string
  onKey: (name: string) => void
}

export function KeyGrid({ keys, columns, gap, textSize, buttonId, background, onKey }: Props) {
  const { box, color } = buttonLookById(buttonId)
  const latest = useRef(onKey)
  latest.current = onKey

  const buttons = useMemo(() => {
    const style = { ...box, backgroundColor: background ?? box.backgroundColor }
    return keys.map((key, index) => (
      <ButtonFrame
        key={index}
        testID={key.testID}
        accessibilityLabel={key.accessibilityLabel}
        focusOptions={{ focusKey: key.focusKey, nextFocusLeft: key.left, nextFocusRight: key.right }}
        onPress={() => latest.current(key.name)}
        style={{ ...style, gridColumn: `${key.startsRow ? 1 : 'auto'} / span ${key.columns ?? 1}` }}
      >
        <KeyContent {...key} color={color} size={getFontSize(textSize)} />
      </ButtonFrame>
    ))
  }, [keys, box, background, color, textSize])

  return (
    <View
      style={{
        flex: 1,
        display: 'grid',
        gridTemplateColumns: `repeat(${columns}, minmax(0, 1fr))`,
        gridAutoRows: 'minmax(0, 1fr)',
        gap,
      }}
    >
      {buttons}
    </View>
  )
}
