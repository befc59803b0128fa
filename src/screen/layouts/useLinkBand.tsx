import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react'
import { isWebTV } from '../../app/device/platform'
import { StyleSheet, View } from '../../focus/primitives'
import { MoreRibbon } from '../../rails/hints/MoreRibbon'
import { LinkPreview } from '../../rails/linked/LinkPreview'
import { isLinkedToHero } from '../../rails/linked/linkRails'
import { useLinkPreview } from '../../rails/linked/useLinkPreview'
import type { ElementStyling } from '../../schemas/descriptor/elements'
import type { ElementProps } from '../elementProps'

/** Focus that races over tiles doesn't change the band. */
const SETTLE_MS = isWebTV() ? 400 : 200

/** These rails don't move out of the band's way, and it must not hide the tile that has the focus. */
const BEHIND_RAILS = { ...StyleSheet.absoluteFill, zIndex: 0 }

/** The band at the top of the rails that shows the focused item. `onFocus` is told of each tile that gets the focus. */
export function useLinkBand(isOn: boolean): { band: ReactNode; onFocus: ElementProps['onFocus'] } {
  const { previewItem, showPreview } = useLinkPreview()
  const [hasRibbon, setRibbon] = useState(false)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  const onFocus = useCallback(
    (item: unknown, styling: ElementStyling) => {
      if (!isOn) return
      clearTimeout(timer.current)
      timer.current = setTimeout(() => {
        setRibbon(!isLinkedToHero(styling))
        showPreview(item, styling)
      }, SETTLE_MS)
    },
    [isOn, showPreview],
  )
  const band = isOn && (
    <>
      <View pointerEvents="none" style={BEHIND_RAILS}>
        <LinkPreview previewItem={previewItem} testID="content_compact_band" />
      </View>
      {hasRibbon && <MoreRibbon />}
    </>
  )
  return { band, onFocus }
}
