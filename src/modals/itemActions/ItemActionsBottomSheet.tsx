// An item's menu on a phone: it rises from the lower edge, and a finger pulls it down again.
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { isWebBased } from '../../app/device/platform'
import { getFontSize } from '../../app/layout/fontSize'
import { useSafeAreaInsets } from '../../app/layout/insets'
import { getRealHeight, s } from '../../app/layout/sizes'
import { Pressable } from '../../components/Pressable'
import { usePanDown } from '../../focus/moving/usePan'
import { View } from '../../focus/primitives'
import { getFocusStylesWithOverride } from '../../styles/focusStyles'
import { ModalShell } from '../ModalShell'
import type { ItemActionsProps } from './itemActions'
import { ActionContent, labelOf, MenuHeader, menuColorsOf } from './menuParts'
import '../BottomSheet.css'

const SINK_MS = 200
/** Pulled further than this share of its height, it doesn't come back. */
const CLOSING_PULL = 0.25

export function ItemActionsBottomSheet({ header, actions, styling, onPressClose }: ItemActionsProps) {
  const { color, backgroundColor } = menuColorsOf(styling)
  const { bottom } = useSafeAreaInsets()
  const { sheet, pull, close } = useSinking(onPressClose)

  const content = useRef<HTMLDivElement>(null)
  // Rows that don't fit scroll under the finger, and the handle is left to pull at.
  useLayoutEffect(() => {
    const rows = content.current
    if (rows) rows.style.touchAction = rows.scrollHeight > rows.clientHeight ? 'var(--pan-y, pan-y)' : 'none'
  })

  return (
    <ModalShell onClose={() => close()} placement="bottom" shade={isWebBased() ? 0 : undefined}>
      <View
        {...pull}
        ref={sheet}
        testID="item_actions_sheet"
        className="bottom-sheet bottom-sheet-rises"
        style={{ backgroundColor, maxHeight: 0.85 * getRealHeight(), touchAction: 'none' }}
      >
        <View className="bottom-sheet-handle" style={{ backgroundColor: 'rgba(255,255,255,0.35)' }} />
        <View
          ref={content}
          className="bottom-sheet-content"
          style={{ paddingHorizontal: s(20), paddingTop: s(4), paddingBottom: bottom + s(16) }}
        >
          <MenuHeader
            header={header}
            color={color}
            titleTestID="item_actions_sheet_title"
            style={{ flexDirection: 'row', alignItems: 'center', gap: s(12) }}
            picture={{ height: s(44), borderRadius: s(4) }}
            subtitle={{ fontSize: getFontSize('text-sm'), marginTop: s(2) }}
          />
          {actions.map((action, index) => (
            <Pressable
              key={action.testID ?? action.labelKey}
              testID={action.testID ?? `item_actions_sheet_row_${index}`}
              accessibilityLabel={labelOf(action)}
              animatorOptions={getFocusStylesWithOverride('Buttons')}
              forbidScaleAnimation
              focusOptions={{ guarded: action.danger }}
              style={{ flexDirection: 'row', alignItems: 'center', gap: s(12), paddingVertical: s(12) }}
              onPress={action.keepOpen ? action.onPress : () => close(action.onPress)}
            >
              <ActionContent action={action} color={color} glyphWidth={28} glyphSize="text-lg" labelSize="text-base" />
            </Pressable>
          ))}
        </View>
      </View>
    </ModalShell>
  )
}

/** The sheet follows the finger outside of React. What was chosen waits until it is out of sight. */
function useSinking(onClosed: () => void) {
  const sheet = useRef<HTMLDivElement>(null)
  const [isSinking, setSinking] = useState(false)
  const chosen = useRef<() => void>(undefined)
  const place = (down: string, ms: number) => {
    const look = { transition: `transform ${ms}ms ease-out`, transform: `translateY(${down})` }
    if (sheet.current) Object.assign(sheet.current.style, look)
  }
  const close = (action?: () => void) => {
    chosen.current = action ?? chosen.current
    place('100%', SINK_MS)
    setSinking(true)
  }
  const pull = usePanDown({
    onMove: down => isSinking || place(`${down}px`, 0),
    onRelease(down) {
      if (isSinking || down > CLOSING_PULL * (sheet.current?.offsetHeight ?? 0)) close()
      else place('0', SINK_MS)
    },
  })

  const finish = useEffectEvent(() => {
    chosen.current?.()
    onClosed()
  })
  useEffect(() => {
    if (!isSinking) return
    const timer = setTimeout(finish, SINK_MS)
    return () => clearTimeout(timer)
  }, [isSinking])
  return { sheet, pull, close }
}
