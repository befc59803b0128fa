// The operator's assistant answers questions about the service in plain text.

import { getGlobals } from '../../app/deployment/globals'
import { generateDeviceId } from '../../app/device/webtvDeviceId'
import { CONTENT_FETCH_TIMEOUT_MS, fetchWithTimeout, HttpError } from '../../app/requests/fetchWithTimeout'
import { appStore } from '../../app/stores/appStore'
import { contentStore } from '../../app/stores/contentStore'
import { storeJson } from '../../app/stores/jsonStorage'
import { profileStore } from '../../app/stores/profileStore'
import { getOwner } from '../../profiles/service/owner'

/** `reply` rejects when there is no answer. */
export type Question = { text: string; viewer: string; reply: Promise<string> }

let waiting: Question | undefined

/** Each profile of an account has a conversation of its own. */
const currentViewer = () => `${getOwner()} ${profileStore.getState().selectedProfileId}`

/** The viewer may close the conversation before the answer is there, and come back. */
export const pendingQuestion = (): Question | undefined => (waiting?.viewer === currentViewer() ? waiting : undefined)

export function askAssistant(text: string): Question {
  const question = { text, viewer: currentViewer(), reply: requestReply(text) }
  const settle = () => {
    if (waiting === question) waiting = undefined
  }
  question.reply.then(settle, settle)
  waiting = question
  return question
}

/** A page or a record comes from something that stands before the assistant. */
function isForViewers(reply: string): boolean {
  if (/^<[!?a-z]/i.test(reply)) return false
  try {
    return typeof JSON.parse(reply) !== 'object'
  } catch {
    return true
  }
}

/** The last answer is kept until the viewer signs out or another profile is chosen, and continues the conversation. */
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
  if (!reply || !isForViewers(reply)) throw new HttpError(response.status)
  // Not to be found by whoever watches since.
  if (viewer === currentViewer()) {
    const { selectedProfileId: profileId } = profileStore.getState()
    const lastAiMessage = { message: reply, sessionKey, ts: Date.now(), profileId }
    contentStore.setState({ lastAiMessage })
    void storeJson('last_ai_message', lastAiMessage)
  }
  return reply
}
