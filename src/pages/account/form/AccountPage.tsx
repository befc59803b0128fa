import type { ReactNode } from 'react'
import { KeyboardAvoidingView } from '../../../kit/components/KeyboardAvoidingView'
import { ScreenWrapper } from '../../../kit/components/ScreenWrapper'
import { VersionCode } from '../../../kit/components/VersionCode'
import { CentredPage } from '../CentredPage'

type Props = { name: string; showsVersion?: boolean; children: ReactNode }

/** The layout of the pages around the sign-in. */
export const AccountPage = ({ name, showsVersion, children }: Props) => (
  <ScreenWrapper testID={`${name}_view_container`} style={{ flex: 1 }} focusOptions={{ focusKey: 'screen' }}>
    <KeyboardAvoidingView style={{ flex: 1 }}>
      <CentredPage testID={`${name}_content`}>{children}</CentredPage>
    </KeyboardAvoidingView>
    {showsVersion && <VersionCode />}
  </ScreenWrapper>
)
