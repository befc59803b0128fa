import { type ReactNode, useCallback, useEffect, useRef, useState } from 'react'
import { isWebTV } from '../../app/device/platform'
import { LinkPreview } from '../../rails/linked/LinkPreview'
import { isLinkedToHero } from '../../rails/linked/linkRails'
import { useLinkPreview } from '../../rails/linked/useLinkPreview'
import type { ElementStyling } from '../../schemas/descriptor/elements'
import type { ElementProps } from '../elementProps'
import { MoreRibbon } from '../laterElements'

/** Focus that races over tiles doesn't change the band. */
const SETTLE_MS = isWebTV() ? 400 : 200

/** The band above the rails that shows the focused item. `onFocus` is told of each tile that gets the focus. */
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
      <LinkPreview previewItem={previewItem} testID="content_compact_band" />
      {hasRibbon && <MoreRibbon />}
    </>
  )
  return { band, onFocus }
}
