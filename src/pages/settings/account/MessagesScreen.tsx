import { getFontSize } from '../../../base/app/layout/fontSize'
import { s } from '../../../base/app/layout/sizes'
import { formatUnixDate } from '../../../base/app/texts/formatUnixDate'
import { Text } from '../../../kit/components/texts/Text'
import { PageType } from '../../../services/diagnostics/reports/reportTypes'
import { type AccountMessage, getMessages } from '../../../services/profiles/messages'
import { LoadedCards, NoticeCard } from '../cards/LoadedCards'
import { SettingsCard } from '../cards/SettingsCard'
import { SettingsPageFrame } from '../cards/SettingsPageFrame'
import { useSettingsTextColor } from '../cards/SettingsRow'

const newestFirst = (messages: AccountMessage[]) => [...messages].sort((a, b) => b.timestamp - a.timestamp)

/** Lists the operator's messages to the account, newest first. */
export const MessagesScreen = () => (
  <SettingsPageFrame name="messages" titleKey="your_messages" subtitleKey="messages_info" pageType={PageType.MESSAGES}>
    <LoadedCards load={getMessages}>
      {messages =>
        messages.length > 0 ? (
          newestFirst(messages).map((message, index) => <Message key={index} message={message} />)
        ) : (
          <NoticeCard textKey="no_content" testID="messages_empty" />
        )
      }
    </LoadedCards>
  </SettingsPageFrame>
)

function Message({ message: { subject = '', content = '', timestamp } }: { message: AccountMessage }) {
  const color = useSettingsTextColor()
  const date = timestamp ? formatUnixDate(timestamp, 'll') : ''
  return (
    <SettingsCard testID="messages_card" accessibilityLabel={[subject, date, content].filter(Boolean).join(' ')}>
      <Text style={{ color, fontSize: getFontSize('text-lg'), fontWeight: 600 }}>{subject}</Text>
      <Text style={{ color, fontSize: getFontSize('text-sm'), opacity: 0.7, marginTop: s(2) }}>{date}</Text>
      <Text style={{ color, fontSize: getFontSize('text-base'), marginTop: s(8), whiteSpace: 'pre-line' }}>
        {content}
      </Text>
    </SettingsCard>
  )
}
