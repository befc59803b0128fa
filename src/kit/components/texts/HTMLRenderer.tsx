import { useEffect, useRef } from 'react'
import { getFontSize } from '../../../base/app/layout/fontSize'
import { useDeviceStore } from '../../../base/app/stores/deviceStore'
import type { StyleRecord } from '../../focus/style'
import { fontOf } from '../../styles/textStyle'
import './HTMLRenderer.css'
import { ON_PAGE_COLOR } from '../../styles/pageColors'
import { Text } from './Text'

export function HTMLRenderer({ html, contentWidth }: { html: string; contentWidth: number }) {
  const element = useRef<HTMLDivElement>(null)
  const family = useDeviceStore(state => state.fontFamily)
  useEffect(() => {
    let isCurrent = true
    // The sanitizer is large, so its code is loaded separately.
    import('./sanitizeHtml').then(
      ({ sanitizeHtml }) => isCurrent && element.current?.replaceChildren(sanitizeHtml(html)),
      () => {},
    )
    return () => {
      isCurrent = false
    }
  }, [html])
  return (
    <Text
      ref={element}
      testID="html_renderer_text"
      className="operator-text"
      style={[
        { width: contentWidth, color: ON_PAGE_COLOR, fontSize: getFontSize('text-base') },
        { '--bold-font': fontOf(family, 'bold').fontFamily } as StyleRecord,
      ]}
    />
  )
}
