import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react'
import { isWebTV } from '../../../base/app/device/platform'
import type { ElementStyling } from '../../../base/schemas/descriptor/elements'
import { StyleSheet, View } from '../../../kit/focus/primitives'
import { MoreRibbon } from '../../rails/hints/MoreRibbon'
import { LinkPreview } from '../../rails/linked/LinkPreview'
import { isLinkedToHero } from '../../rails/linked/linkRails'
import { useLinkPreview } from '../../rails/linked/useLinkPreview'
import type { ElementProps } from '../elementProps'

/** Delay before the link preview follows the focus. */
const SETTLE_MS = isWebTV() ? 400 : 200

/** In front of the rails, the link preview could hide the focused tile. */
const BEHIND_RAILS = { ...StyleSheet.absoluteFill, zIndex: 0 }

/** `onFocus` must be called when a tile gets the focus. */
export function useLinkPreviewLayer(isEnabled: boolean): { band: ReactNode; onFocus: ElementProps['onFocus'] } {
  const { previewItem, showPreview } = useLinkPreview()
  const [hasRibbon, setRibbon] = useState(false)
  const timer = useRef<ReturnType<typeof setTimeout>>(undefined)
  useEffect(() => () => clearTimeout(timer.current), [])

  const onFocus = useCallback(
    (item: unknown, styling: ElementStyling) => {
      if (!isEnabled) return
      clearTimeout(timer.current)
      timer.current = setTimeout(() => {
        setRibbon(!isLinkedToHero(styling))
        showPreview(item, styling)
      }, SETTLE_MS)
    },
    [isEnabled, showPreview],
  )
  const band = isEnabled && (
    <>
      <View pointerEvents="none" style={BEHIND_RAILS}>
        <LinkPreview previewItem={previewItem} testID="content_compact_band" />
      </View>
      {hasRibbon && <MoreRibbon />}
    </>
  )
  return { band, onFocus }
}
