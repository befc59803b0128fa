// Adds the viewer's spoken words to a text.
import { useCallback, useEffect, useRef, useState } from 'react'
import { isTvOS } from '../../../base/app/device/platform'
import { appStore } from '../../../base/app/stores/appStore'
import { isSpeechAvailable, recognizeSpeech, type SpeechSession } from '../../../base/host/input/speech'

/** Lets the next keyboard show its microphone key at once. */
let wasAvailable = false

export function useVoiceRecognition(text: { currentValue: string; onTextReceived: (text: string) => void }) {
  const [speechServicesAvailable, setAvailable] = useState(wasAvailable)
  const [isRecording, setRecording] = useState(false)
  const session = useRef<SpeechSession>(undefined)
  const latest = useRef(text)
  latest.current = text

  useEffect(() => {
    if (isTvOS()) return
    void isSpeechAvailable().then(available => {
      wasAvailable = available
      setAvailable(available)
    })
    return () => session.current?.cancel()
  }, [])

  const toggleSpeechRecognition = useCallback(() => {
    if (session.current) {
      session.current.finish()
      setRecording(false)
      return
    }
    session.current = recognizeSpeech({
      language: appStore.getState().selectedLanguageCode,
      onStart: () => setRecording(true),
      onText: spokenText => latest.current.onTextReceived(latest.current.currentValue + spokenText),
      onEnd() {
        session.current = undefined
        setRecording(false)
      },
    })
  }, [])

  return { isRecording, speechServicesAvailable, toggleSpeechRecognition }
}
