// Handles a press on a profile: asks for its code if it is locked, then selects the profile or opens its form.
import { useEffect, useRef, useState } from 'react'
import { getLoadErrorKey } from '../../../base/app/requests/serviceResponse'
import { Navigation } from '../../../base/app/routes/navigation'
import { ScreenNames } from '../../../base/app/routes/screenNames'
import type { Profile } from '../../../base/schemas/profiles'
import { showToast } from '../../../kit/components/toasts/showToast'
import { useRecommendationsIntent } from '../../../services/profiles/launchIntent'
import { useReminderContext } from '../../../services/profiles/reminders/context'
import { selectProfile } from '../../../services/profiles/selection/selectProfile'

/** A locked profile whose code is being requested. */
type Lock = { profile: Profile; open: () => void }

export function useProfileChoice() {
  const [chosen, setChosen] = useState<Profile>()
  const [lock, setLock] = useState<Lock>()
  /** Takes the viewer's answer to whether the profile's rails should be sorted by its taste. */
  const [answerRailOrder, setRailOrderAnswer] = useState<(wanted: boolean) => void>()
  const [isLoading, setLoading] = useState(false)
  const selection = useRef<AbortController>(undefined)
  useEffect(() => () => selection.current?.abort(), [])

  const hasRecommendation = useRecommendationsIntent()
  const { hasInitialNotification } = useReminderContext()

  function cancel() {
    selection.current?.abort()
    selection.current = undefined
    setLock(undefined)
    setLoading(false)
  }

  const askAboutRailOrder = () =>
    new Promise<boolean>(resolve => {
      setRailOrderAnswer(() => (wanted: boolean) => {
        setRailOrderAnswer(undefined)
        resolve(wanted)
      })
    })

  function load(profile: Profile) {
    if (selection.current) return
    selection.current = new AbortController()
    const { signal } = selection.current
    setLoading(true)
    const hasLaunchIntent = hasRecommendation || hasInitialNotification
    selectProfile(profile, { hasLaunchIntent, signal, askAboutRailOrder }).catch(error => {
      if (signal.aborted) return
      cancel()
      showToast(getLoadErrorKey(error), 'error')
    })
  }

  function openForm(profile: Profile) {
    cancel()
    Navigation.navigate(ScreenNames.Profile_Edit, { profileId: profile.id })
  }

  const behindLock = (action: (profile: Profile) => void) => (profile: Profile) => {
    setChosen(profile)
    if (profile.locked) setLock({ profile, open: () => action(profile) })
    else action(profile)
  }

  return { chosen, lock, isLoading, answerRailOrder, select: behindLock(load), edit: behindLock(openForm), cancel }
}
