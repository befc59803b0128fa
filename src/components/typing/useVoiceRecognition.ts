// Adds what the viewer says to a text.
import { useCallback, useEffect, useRef, useState } from 'react'
import { isTvOS } from '../../app/device/platform'
import { appStore } from '../../app/stores/appStore'
import { isSpeechAvailable, recognizeSpeech, type SpeechSession } from '../../host/input/speech'

/** The latest answer, so that a voice key is there as soon as its keyboard opens. */
let wasAvailable = false

/**
 * Availability comes from a check on mount, the text from the caller on each draw. The hook keeps
 * no text itself: whatever is heard goes out through `onTextReceived`.
 */
export function useVoiceRecognition(text: { currentValue: string; onTextReceived: (text: string) => void }) {
  const [speechServicesAvailable, setAvailable] = useState(wasAvailable)
  const [isRecording, setRecording] = useState(false)
  const listening = useRef<SpeechSession>(undefined)
  const latest = useRef(text)
  // A session outlives the draw that began it. Its callbacks read the text from here, as one
  // captured at the start would lose whatever was typed since.
  latest.current = text

  useEffect(() => {
    if (isTvOS()) return
    void isSpeechAvailable().then(available => {
      wasAvailable = available
      setAvailable(available)
    })
    return () => listening.current?.cancel()
  }, [])

  const toggleSpeechRecognition = useCallback(() => {
    // The session stays in the ref until `onEnd`, so a press in between asks it to finish again
    // and doesn't begin a second one.
    if (listening.current) {
      listening.current.finish()
      setRecording(false)
      return
    }
    listening.current = recognizeSpeech({
      language: appStore.getState().selectedLanguageCode,
      onStart: () => setRecording(true),
      onText: heard => latest.current.onTextReceived(latest.current.currentValue + heard),
      onEnd() {
        listening.current = undefined
        setRecording(false)
      },
    })
  }, [])

  return { isRecording, speechServicesAvailable, toggleSpeechRecognition }
}
