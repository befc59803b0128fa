import type { ReactNode } from 'react'
import { s } from '../../base/app/layout/sizes'
import { ScrollView } from '../../kit/focus/scrolling/ScrollView'

/** A centred column that scrolls if it doesn't fit. */
export function CentredPage({ testID, children }: { testID: string; children: ReactNode }) {
  return (
    <ScrollView
      testID={testID}
      style={{ flex: 1 }}
      contentContainerStyle={{ flexGrow: 1, alignItems: 'center', justifyContent: 'center', paddingVertical: s(30) }}
    >
      {children}
    </ScrollView>
  )
}
