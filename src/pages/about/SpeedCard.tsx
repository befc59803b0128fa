import { faGaugeHigh } from '@fortawesome/free-solid-svg-icons/faGaugeHigh'
import { useEffect, useRef, useState } from 'react'
import { addresses } from '../../base/app/deployment/globals'
import { HttpError } from '../../base/app/requests/fetchWithTimeout'
import { deviceStore } from '../../base/app/stores/deviceStore'
import { profileStore } from '../../base/app/stores/profileStore'
import { useTranslation } from '../../base/app/texts/useTranslation'
import { showToast } from '../../kit/components/toasts/showToast'
import { notifyCrashReporting } from '../../services/diagnostics/crashReporting'
import { measureConnectionSpeed } from '../../services/diagnostics/measureConnectionSpeed'
import { saveConnectionSpeed } from '../../services/profiles/allProfiles'
import { CardActionLabel } from '../settings/cards/CardActionLabel'
import { SettingsCard } from '../settings/cards/SettingsCard'
import { SettingsRow, SettingsSectionTitle } from '../settings/cards/SettingsRow'
import { formatNumber } from './aboutFacts'

/** Maximum duration of a measurement. */
const LIMIT_MS = 5000

function lastSpeed(): number | undefined {
  const { uniqueId } = deviceStore.getState()
  const device = profileStore.getState().allProfiles?.devices?.find(({ uuid }) => uuid === uniqueId)
  return Number(device?.internet_speed) || undefined
}

/** Shows the last measured connection speed. */
export function SpeedCard() {
  const translate = useTranslation()
  const [speed, setSpeed] = useState(lastSpeed)
  const [isMeasuring, setMeasuring] = useState(false)
  const isOpen = useRef(false)
  useEffect(() => {
    isOpen.current = true
    return () => {
      isOpen.current = false
    }
  }, [])

  const canMeasure = addresses().speedTest !== ''
  if (!canMeasure && !speed) return null

  async function measure(): Promise<void> {
    if (isMeasuring) return
    setMeasuring(true)
    try {
      const rounded = Math.round((await measureConnectionSpeed(addresses().speedTest, LIMIT_MS)) * 10) / 10
      setSpeed(rounded)
      void saveConnectionSpeed(rounded)
    } catch (error) {
      const { model, os, version, deviceType } = deviceStore.getState()
      notifyCrashReporting(String(error), { model, os, version, deviceType, unit: 'Mbps' })
      if (isOpen.current) showToast(error instanceof HttpError ? 'about_unmeasured' : 'error_network', 'error')
    }
    setMeasuring(false)
  }

  const value = speed ? `${formatNumber(speed)} Mbps` : '–'
  return (
    <SettingsCard
      testID="about_speed_card"
      accessibilityLabel={`${translate('about_speed')} ${value}`}
      onPress={canMeasure ? measure : undefined}
    >
      <SettingsSectionTitle titleKey="about_speed" />
      <SettingsRow labelKey="speed" value={isMeasuring ? translate('about_measuring') : value} testID="about_speed" />
      {canMeasure && <CardActionLabel icon={faGaugeHigh} labelKey="accessibility_startspeedtest" />}
    </SettingsCard>
  )
}
