import { serviceTimeMs } from '../../base/app/clocks/serviceClock'
import { getGlobals } from '../../base/app/deployment/globals'
import { generateDeviceId } from '../../base/app/device/webtvDeviceId'
import { CONTENT_FETCH_TIMEOUT_MS, fetchWithTimeout, HttpError } from '../../base/app/requests/fetchWithTimeout'
import { appStore } from '../../base/app/stores/appStore'
import { contentStore } from '../../base/app/stores/contentStore'
import { storeJson } from '../../base/app/stores/jsonStorage'
import { profileStore } from '../../base/app/stores/profileStore'
import { getOwner } from '../profiles/owner'

/** `reply` rejects if the request fails or returns no plain text. */
export type Question = { text: string; viewer: string; reply: Promise<string> }

let pending: Question | undefined

/** The profiles of an account don't share a conversation. */
const currentViewer = () => `${getOwner()} ${profileStore.getState().selectedProfileId}`

/** The question whose reply hasn't arrived yet. */
export const pendingQuestion = (): Question | undefined => (pending?.viewer === currentViewer() ? pending : undefined)

export function askAssistant(text: string): Question {
  const question = { text, viewer: currentViewer(), reply: requestReply(text) }
  const settle = () => {
    if (pending === question) pending = undefined
  }
  question.reply.then(settle, settle)
  pending = question
  return question
}

/** HTML and JSON objects aren't replies: they may come from a server in front of the assistant. */
function isPlainText(reply: string): boolean {
  if (/^<[!?a-z]/i.test(reply)) return false
  try {
    return typeof JSON.parse(reply) !== 'object'
  } catch {
    return true
  }
}

/** The session key of the last reply continues the conversation. */
async function requestReply(message: string): Promise<string> {
  const viewer = currentViewer()
  const sessionKey = contentStore.getState().lastAiMessage?.sessionKey ?? generateDeviceId()
  const { AppApiUrl, AppName } = getGlobals()
  const { application, selectedLanguage: language } = appStore.getState()
  const response = await fetchWithTimeout(
    `${AppApiUrl}/app/message`,
    {
      method: 'POST',
      headers: { 'Content-Type': 'application/json' },
      body: JSON.stringify({ message, sessionKey, language, appName: application.branding?.name || AppName }),
    },
    CONTENT_FETCH_TIMEOUT_MS,
  )
  const reply = response.ok ? (await response.text()).trim() : ''
  if (!reply || !isPlainText(reply)) throw new HttpError(response.status)
  // Another profile may have been selected in the meantime, and must not see the reply.
  if (viewer === currentViewer()) {
    const { selectedProfileId: profileId } = profileStore.getState()
    const lastAiMessage = { message: reply, sessionKey, ts: serviceTimeMs(), profileId }
    contentStore.setState({ lastAiMessage })
    void storeJson('last_ai_message', lastAiMessage)
  }
  return reply
}
