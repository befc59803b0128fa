// Notifies the other tabs of this build that stored data has changed.
import { pageGlobal, withPlatformPrefix } from '../page'

/**
 * Calls `onMessage` for each message of another tab, and returns the function that sends one. Without messages, as in
 * Safari before 15.4 or where the browser forbids storage, tabs notice a change only when they reload.
 */
export function openTabChannel<Message = void>(
  name: string,
  onMessage: (message: Message) => void,
): (message: Message) => void {
  if (!pageGlobal('BroadcastChannel')) return () => {}
  try {
    const channel = new BroadcastChannel(withPlatformPrefix(name))
    channel.onmessage = ({ data }) => onMessage(data)
    return message => channel.postMessage(message)
  } catch {
    return () => {}
  }
}
