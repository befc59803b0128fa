// From a press on a profile, past its lock, to the page that it leads to.
import { useEffect, useRef, useState } from 'react'
import { getLoadErrorKey } from '../../app/requests/serviceResponse'
import { Navigation } from '../../app/routes/navigation'
import { ScreenNames } from '../../app/routes/screenNames'
import { showToast } from '../../components/toasts/showToast'
import type { Profile } from '../../schemas/profiles'
import { useRecommendationsIntent } from '../service/launchIntent'
import { useReminderContext } from '../service/reminders/reminderContext'
import { selectProfile } from '../service/selection/selectProfile'

/** A right code does this one thing for this one profile; it is never remembered. */
type Lock = { profile: Profile; open: () => void }

export function useProfileChoice() {
  const [chosen, setChosen] = useState<Profile>()
  const [lock, setLock] = useState<Lock>()
  /** While the chosen profile is asked whether its rails are to follow its taste. */
  const [answerRailOrder, setRailOrderAnswer] = useState<(wanted: boolean) => void>()
  const [isLoading, setLoading] = useState(false)
  const running = useRef<AbortController>(undefined)
  useEffect(() => () => running.current?.abort(), [])

  const hasRecommendation = useRecommendationsIntent()
  const { hasInitialNotification } = useReminderContext()

  function cancel() {
    running.current?.abort()
    running.current = undefined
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
    if (running.current) return
    running.current = new AbortController()
    const { signal } = running.current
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
