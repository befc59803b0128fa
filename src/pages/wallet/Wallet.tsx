// The wallet page: a table of the account's rentals and purchases.
import { type ReactNode, useEffect, useState } from 'react'
import { isPhone, isTV, isWebTV } from '../../base/app/device/platform'
import { getContentAreaWidth } from '../../base/app/layout/contentWidth'
import { getFontSize } from '../../base/app/layout/fontSize'
import { useNavigationClearance } from '../../base/app/layout/navigationClearance'
import { s } from '../../base/app/layout/sizes'
import { useAppStore } from '../../base/app/stores/appStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { testID } from '../../base/app/testId'
import { useTranslation } from '../../base/app/texts/useTranslation'
import { CoinsIcon } from '../../elements/commerce/offer/offerComponents'
import { getFocusOptions } from '../../elements/screen/focusOptions'
import { useContentTop } from '../../elements/screen/layouts/useContentTop'
import { usePageTypeReport } from '../../elements/screen/usePageReport'
import { EmptyStateButton } from '../../kit/components/buttons/EmptyStateButton'
import { ScreenWrapper } from '../../kit/components/ScreenWrapper'
import { Text } from '../../kit/components/texts/Text'
import { FocusGroup } from '../../kit/focus/FocusGroup'
import { FocusPressable } from '../../kit/focus/FocusPressable'
import { View } from '../../kit/focus/primitives'
import { ScrollView } from '../../kit/focus/scrolling/ScrollView'
import { parseMeasures } from '../../kit/styles/measures'
import { refreshWallet } from '../../services/commerce/wallet'
import { PageType } from '../../services/diagnostics/reports/reportTypes'
import { getCardFocusAnimator } from '../settings/cards/SettingsCard'
import { useSettingsTextColor } from '../settings/cards/SettingsRow'
import { SettingsHeaderCard } from '../settings/SettingsHeaderCard'
import { useSettingsBottomPadding } from '../settings/useSettingsBottomPadding'
import { type TransactionRow, transactionsOf } from './transactions'

const COLUMNS = ['transaction_type', 'Content', 'period', 'date_from_to', 'amount']
/** Relative column widths on phones. */
const PHONE_SHARES = [1.15, 1.25, 0.8, 1, 0.8]

export function Wallet() {
  usePageTypeReport(PageType.WALLET)
  useEffect(() => void refreshWallet(), [])
  const [purchases] = useState(() => profileStore.getState().allProfiles?.payperview)
  const rows = transactionsOf(purchases)
  const { left, bottom } = useNavigationClearance()
  return (
    <ScreenWrapper style={{ flex: 1 }} focusOptions={getFocusOptions('content-screen')}>
      <View
        testID="wallet_main_container"
        style={{ flex: 1, marginLeft: left, marginBottom: isTV() ? bottom : 0, paddingTop: useContentTop(), gap: s(8) }}
      >
        <View style={{ marginTop: s(6), marginHorizontal: s(10) }}>
          <SettingsHeaderCard
            titleKey="your_wallet_transactions"
            subtitleKey="your_wallet_transactions_info"
            testID="wallet_header_container"
          />
        </View>
        <View testID="wallet_transactions_list_container" style={{ flex: 1, minHeight: 0 }}>
          <FocusGroup style={{ flex: 1, minHeight: 0, justifyContent: 'center' }}>
            {rows.length > 0 ? <Table rows={rows} /> : <EmptyWallet />}
          </FocusGroup>
        </View>
      </View>
    </ScreenWrapper>
  )
}

const EmptyWallet = () => (
  <View testID="wallet_no_transactions" style={{ alignItems: 'center' }}>
    <EmptyStateButton text="no_transactions" testIDPrefix="wallet_no_transactions" />
  </View>
)

function Table({ rows }: { rows: readonly TransactionRow[] }) {
  const translate = useTranslation()
  const look = parseMeasures(useAppStore(({ application }) => application.theme?.settings) ?? {})
  const row = {
    flexDirection: 'row',
    width: getContentAreaWidth(s(20)),
    paddingVertical: s(10),
    borderRadius: look.border_radius,
  } as const
  return (
    <ScrollView
      testID="wallet_transactions_scrollview"
      style={isWebTV() ? { height: s(405) } : { height: '100%' }}
      contentContainerStyle={{
        alignItems: 'center',
        gap: s(6),
        paddingTop: s(4),
        paddingBottom: useSettingsBottomPadding() + s(4),
      }}
    >
      <View testID="wallet_transactions_header_row" style={{ ...row, backgroundColor: look.background_color1 }}>
        {COLUMNS.map((key, column) => (
          <Cell key={key} column={column}>
            {translate(key)}
          </Cell>
        ))}
      </View>
      {rows.map(({ type, cells, amount }, index) => (
        <FocusPressable
          key={index}
          testID={testID('wallet', 'transaction', 'row', type || index)}
          accessibilityLabel={[...cells, amount].filter(Boolean).join(', ')}
          focusOptions={{ animator: getCardFocusAnimator(), hasPreferredFocus: index === 0 }}
          style={{ ...row, backgroundColor: look.background_color2 }}
        >
          {cells.map((text, column) => (
            <Cell key={column} column={column}>
              {text}
            </Cell>
          ))}
          <Cell
            column={cells.length}
            icon={<CoinsIcon size={getFontSize('text-lg')} background={look.background_color2} />}
          >
            {amount}
          </Cell>
        </FocusPressable>
      ))}
    </ScrollView>
  )
}

function Cell({ column, icon, children }: { column: number; icon?: ReactNode; children: string }) {
  const color = useSettingsTextColor()
  const cellLayout = isPhone()
    ? { flex: PHONE_SHARES[column], gap: s(5), paddingVertical: s(8), paddingHorizontal: s(4) }
    : { flex: 1, gap: s(10), padding: s(8) }
  return (
    <View style={{ ...cellLayout, minWidth: 0, flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center' }}>
      <Text
        style={{
          minWidth: 0,
          color,
          fontSize: getFontSize('text-sm'),
          fontWeight: 'bold',
          // Amounts must not break, because half of one reads like another amount.
          ...(icon && { overflowWrap: 'normal' }),
        }}
      >
        {children}
      </Text>
      {icon}
    </View>
  )
}
