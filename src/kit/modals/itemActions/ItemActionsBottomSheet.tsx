// An item's menu on a phone: a bottom sheet that also closes when it is pulled down.
import { useEffect, useEffectEvent, useLayoutEffect, useRef, useState } from 'react'
import { isWebBased } from '../../../base/app/device/platform'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useSafeAreaInsets } from '../../../base/app/layout/insets'
import { getRealHeight, s } from '../../../base/app/layout/sizes'
import { Pressable } from '../../components/Pressable'
import { usePanDown } from '../../focus/moving/usePan'
import { View } from '../../focus/primitives'
import { getFocusStylesWithOverride } from '../../styles/focusStyles'
import { ModalShell } from '../ModalShell'
import type { ItemActionsProps } from './itemActions'
import { ActionContent, itemActionLabel, MenuHeader, menuColorsOf } from './menuComponents'
import '../BottomSheet.css'

const CLOSE_MS = 200
/** The sheet closes if it was pulled down by more than this fraction of its height. */
const CLOSE_FRACTION = 0.25

export function ItemActionsBottomSheet({ header, actions, styling, onPressClose }: ItemActionsProps) {
  const { color, backgroundColor } = menuColorsOf(styling)
  const { bottom } = useSafeAreaInsets()
  const { sheet, pull, close } = useSlidingSheet(onPressClose)

  const content = useRef<HTMLDivElement>(null)
  // If the rows don't fit, a drag on them scrolls them instead of moving the sheet.
  useLayoutEffect(() => {
    const rows = content.current
    if (rows) rows.style.touchAction = rows.scrollHeight > rows.clientHeight ? 'var(--pan-y, pan-y)' : 'none'
  })

  return (
    <ModalShell onClose={() => close()} placement="bottom" backdropOpacity={isWebBased() ? 0 : undefined}>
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
            imageStyle={{ height: s(44), borderRadius: s(4) }}
            subtitle={{ fontSize: getFontSize('text-sm'), marginTop: s(2) }}
          />
          {actions.map((action, index) => (
            <Pressable
              key={action.testID ?? action.labelKey}
              testID={action.testID ?? `item_actions_sheet_row_${index}`}
              accessibilityLabel={itemActionLabel(action)}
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

/** `close` runs its `action` once the sheet is out of sight. */
function useSlidingSheet(onClosed: () => void) {
  const sheet = useRef<HTMLDivElement>(null)
  const [isClosing, setClosing] = useState(false)
  const chosenAction = useRef<() => void>(undefined)
  const moveTo = (offset: string, ms: number) => {
    const style = { transition: `transform ${ms}ms ease-out`, transform: `translateY(${offset})` }
    if (sheet.current) Object.assign(sheet.current.style, style)
  }
  const close = (action?: () => void) => {
    chosenAction.current = action ?? chosenAction.current
    moveTo('100%', CLOSE_MS)
    setClosing(true)
  }
  const pull = usePanDown({
    onMove: down => isClosing || moveTo(`${down}px`, 0),
    onRelease(down) {
      if (isClosing || down > CLOSE_FRACTION * (sheet.current?.offsetHeight ?? 0)) close()
      else moveTo('0', CLOSE_MS)
    },
  })

  const finish = useEffectEvent(() => {
    chosenAction.current?.()
    onClosed()
  })
  useEffect(() => {
    if (!isClosing) return
    const timer = setTimeout(finish, CLOSE_MS)
    return () => clearTimeout(timer)
  }, [isClosing])
  return { sheet, pull, close }
}
