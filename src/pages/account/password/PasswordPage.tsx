import type { ReactNode } from 'react'
import { useAppStore } from '../../../base/app/stores/appStore'
import { AccountPage } from '../form/AccountPage'
import { Form } from '../form/Form'
import { PageHeading } from '../form/PageHeading'

type Props = { name: string; title: string; info?: string; children: ReactNode }

/** The layout of the password pages, in the style of the sign-in page. */
export function PasswordPage({ name, title, info, children }: Props) {
  const { header, components } = useAppStore(state => state.application.authentication?.login) ?? {}
  return (
    <AccountPage name={name}>
      <PageHeading name={name} header={header} title={title} info={info} />
      <Form components={components} style={{ alignItems: 'center' }}>
        {children}
      </Form>
    </AccountPage>
  )
}
