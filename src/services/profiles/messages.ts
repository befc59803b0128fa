import { asText, recordsOf } from '../../base/schemas/values'
import { MESSAGES_FILE } from './documents/fileNames'
import { getOwner } from './owner'
import { getFile } from './storage/objectStorage'

/** `timestamp` in unix seconds. */
export type AccountMessage = { subject?: string; content?: string; type?: string; timestamp: number }

/** The operator's messages to the account. Rejects if the list can't be read. */
export async function getMessages(): Promise<AccountMessage[]> {
  return recordsOf(await getFile(MESSAGES_FILE, getOwner())).map(message => ({
    ...message,
    subject: asText(message.subject),
    content: asText(message.content),
    type: asText(message.type),
    timestamp: Number(message.timestamp) || 0,
  }))
}
